/** A reply of the service-order server. `flag` comes as a number or a text: read it with `outcomeOf`. */
export type ServiceReply<Fields = object> = { flag?: number | string } & Partial<Fields>;

/** What the list methods answer beside `flag`. */
export interface Rows<Row> {
  data: Row[];
}

/** "1" relocation, "2" standard maintenance, "3" fine maintenance. */
export type ServiceType = '1' | '2' | '3';

/** One district of the server's region list. */
export interface RegionEntry {
  province_id: string;
  province: string;
  city_id: string;
  city: string;
  region_id: string;
  /** May begin with the name of its city. */
  region_name: string;
}

/** A repair or a reservation. A list row has the first fields, the reply about one order all of its kind. */
export interface ServiceOrder {
  /** The id of the request; in the reply about one repair, its order number. */
  wb_id: string;
  /** The order number; empty until a repair is accepted. */
  order_id: string;
  wb_status_code: string;
  customer_name: string;
  telephone: string;
  /** Begins with the names of province, city and district. */
  address: string;

  // Repairs
  repair_date?: string | number;
  repair_time_interval?: string;
  prod_model_name?: string;
  prod_serial_no?: string;
  buy_date?: string | number;
  fault_desc?: string;
  created_date?: string | number;

  // Reservations
  other_require?: string;
}

/** The grade of a repair (type "1") or an installation ("2"), in the order in which it is sent. */
export type ServiceEvaluation = {
  wb_id: string;
  wb_type: '1' | '2';
  /** "0" to "10". */
  mark: string;
  content: string;
  link_id: string;
  /** The numbers of the ticked options, joined by ",". */
  content_id: string;
};
