/** A common question with its answer. A paragraph or picture that it lacks is the empty text. */
export interface CommonProblem {
  /** Begins with its running number. */
  title: string;
  solution: string;
  careful: string;
  careful_one: string;
  careful_two: string;
  img: string;
}

/** A code of the wired controller and what it means. */
export interface TroubleCode {
  code: string;
  reason: string;
  reason_two?: string;
  reason_three?: string;
}

export interface ServicePoint {
  server_name: string;
  address: string;
}

/** A product, as the service-order server keeps it under its project number. */
export interface ProjectInfo {
  row_id: string;
  customer_name: string;
  telephone: string;
  user_address_detail: string;
  /** Empty without a gold card. */
  gold_card_no: string;
  warranty_begin_date: string | number;
  warranty_end_date: string | number;
  part_warranty_begin: string | number;
  part_warranty_end: string | number;
  /** The names of its models, separated by commas. */
  model_desc: string;
}

/** The work order of an installation. */
export interface EngineeringInfo {
  row_id: string;
  project_name: string;
  /** "0" waiting for dispatch, "1" dispatched, "2" commissioned and accepted. */
  project_status: string;
  /** "0" until it is evaluated. */
  eval_status_code: string;
  dealer_name: string;
  customer_name: string;
  telephone: string;
  user_address_detail: string;
  begin_date: string;
}

/** What a user thinks of the app and of the air conditioner. Grades run from 1 to 5. */
export interface UserFeedback {
  appFeedback: string;
  ktFeedback: string;
  appGrade: number;
  ktGrade: number;
}
