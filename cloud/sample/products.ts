/*
 * Builds the starting state for a customer's products, installation orders and feedback.
 * `sampleProducts` joins shared customer fields to the product list and to rows of installation
 * data, while both feedback lists start empty. Each call makes new arrays and records, so changes
 * to one state do not reach the next.
 */
import type {
  EngineeringInfo,
  ProjectInfo,
  UserFeedback,
} from '../../src/core/records/service-information.ts';

export interface ProductState {
  products: (ProjectInfo & { serial_no: string })[];
  installOrders: EngineeringInfo[];
  /** What the cloud service got, oldest first. */
  feedback: (UserFeedback & { userId: number })[];
  /** What the service-order server got of it. */
  serviceFeedback: Record<string, string>[];
}

const customer = { customer_name: '林知夏', telephone: '13800138000' };
const HOME = '浙江省杭州市西湖区云栖路8号';
const FLAT = '浙江省杭州市滨江区江南大道228号星光公寓3幢1202室';

/**
 * One outdoor unit, eight indoor sizes and three other devices make twelve names, which the first
 * product joins with commas into a single `model_desc`.
 */
const twelveModels = [
  'QM-W160 室外机',
  ...[22, 25, 28, 32, 36, 45, 56, 71].map((size) => `QM-N${size} 室内机`),
  'QM-X350 新风机',
  'QM-K10 线控器',
  'QM-G2 网关',
];

/**
 * Dates come in two forms: the first product's carry a time of day, the second's do not. The
 * second also has an empty `gold_card_no`.
 */
const products = (): ProductState['products'] => [
  {
    ...customer,
    row_id: 'XM24050018',
    serial_no: 'SN2024051801',
    user_address_detail: HOME,
    gold_card_no: 'JK88001380',
    warranty_begin_date: '2024-05-18 00:00:00',
    warranty_end_date: '2027-05-17 00:00:00',
    part_warranty_begin: '2024-05-18 00:00:00',
    part_warranty_end: '2030-05-17 00:00:00',
    model_desc: twelveModels.join(','),
  },
  {
    ...customer,
    row_id: 'XM24030008',
    serial_no: 'SN2024030801',
    user_address_detail: FLAT,
    gold_card_no: '',
    warranty_begin_date: '2024-03-08',
    warranty_end_date: '2027-03-07',
    part_warranty_begin: '2024-03-08',
    part_warranty_end: '2030-03-07',
    model_desc: 'QM-W80 室外机,QM-N36 室内机',
  },
];

/** Number, name, progress, evaluation, first day and address. */
const INSTALLATIONS = [
  ['AZ27030012', '云栖路8号阁楼加装', '0', '0', '2027-03-15', HOME],
  ['AZ27020007', '星光公寓新风系统', '1', '0', '2027-02-26', FLAT],
  ['AZ24050018', '云栖路8号中央空调', '2', '0', '2024-05-10', HOME],
  ['AZ24030008', '星光公寓中央空调', '2', '1', '2024-03-01', FLAT],
];

/**
 * Rows are unpacked by position and every column is a string, so a new or moved column must change
 * here too.
 */
export const sampleProducts = (): ProductState => ({
  products: products(),
  installOrders: INSTALLATIONS.map(
    ([row_id, project_name, project_status, eval_status_code, begin_date, user_address_detail]) => ({
      ...customer,
      ...{ row_id, project_name, project_status, eval_status_code, begin_date, user_address_detail },
      dealer_name: '杭州清和暖通设备有限公司',
    }),
  ),
  feedback: [],
  serviceFeedback: [],
});
