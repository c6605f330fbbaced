/*
 * Checks the forms for a repair and a reservation and turns them, or a moved visit, into
 * parameters for the service-order server. The fault functions return the key of one text, and
 * undefined means that the form may be sent. The request functions check nothing and put empty
 * texts where a region or a visit is absent, so a form has to pass its fault function first.
 */
import type { ServiceType } from '../../core/records/service-order';
import { nameFault, noLongerThan, noPunctuation, noSigns, notEmpty } from '../names';
import { isPhoneNumber } from '../session/rules';
import type { RegionIds } from './regions';
import type { ServiceParams } from './service-order-client';
import { type Visit, sentDate, sentFrame } from './visit';

interface Customer {
  customer_name: string;
  telephone: string;
  /**
   * Undefined is a fault in both forms. Only a moved visit may go out without a region.
   */
  region: RegionIds | undefined;
  address: string;
}

export interface RepairForm extends Customer {
  isMan: boolean;
  model_id: string;
  make_no: string;
  buy_date: string;
  fault_desc: string;
  visit: Visit | undefined;
}

export interface ReservationForm extends Customer {
  service_type: ServiceType;
  other_require: string;
}

const SIGNS = 'COMMON.ERROR_EMOJI';
const NAME = 'SERVE.RIGHT_NAME';

const phoneFault = ({ telephone }: Customer) =>
  isPhoneNumber(telephone) ? undefined : 'COMMON.MOB_FORMAT_ERROR';
const regionFault = ({ region }: Customer) => (region ? undefined : 'SERVE.RIGHT_AREA');

/** The key of the text for the first thing that is wrong, or nothing when the form may be sent. */
export function repairFault(form: RepairForm): string | undefined {
  const plain = noPunctuation(SIGNS);
  // `??` stops at the first text, so the order of these lines is the order in which the user hears
  // of faults. `model_id` and `make_no` have no `notEmpty` and may stay empty.
  return (
    nameFault(form.customer_name, notEmpty(NAME), noLongerThan(10, NAME), plain) ??
    phoneFault(form) ??
    regionFault(form) ??
    nameFault(form.address, notEmpty('SERVE.RIGHT_ADDRESS'), plain) ??
    plain(form.model_id) ??
    plain(form.make_no) ??
    nameFault(form.buy_date, notEmpty('SERVE.RIGHT_BUY_DATE')) ??
    nameFault(form.fault_desc, notEmpty('SERVE.RIGHT_FAULT'), plain) ??
    (form.visit ? undefined : 'SERVE.RIGHT_DOOR_TIME')
  );
}

/**
 * Asks for less than a repair: the name has no greatest length, and the address and
 * `other_require` may be empty. The region comes before the telephone here, and the signs are
 * judged by `noSigns` instead of `noPunctuation`.
 */
export function reservationFault(form: ReservationForm): string | undefined {
  const plain = noSigns(SIGNS);
  return (
    nameFault(form.customer_name, notEmpty(NAME), plain) ??
    regionFault(form) ??
    phoneFault(form) ??
    plain(form.address) ??
    plain(form.other_require)
  );
}

/**
 * The three keys are there even without a region, with empty texts as their values.
 */
const regionParams = (region: RegionIds | undefined) => ({
  province_id: region?.province_id ?? '',
  city_id: region?.city_id ?? '',
  region_id: region?.region_id ?? '',
});

/**
 * The region goes out as ids only. The address is just what the form holds, without the names of
 * the region.
 */
function customerParams({ customer_name, telephone, region, address }: Customer) {
  return { customer_name, telephone, ...regionParams(region), address };
}

/**
 * A visit becomes two fields: the date '2027年03月09日' is sent as '2027/03/09', and the frame
 * '13:00~18:30' as '下午'.
 */
export function repairRequest(form: RepairForm): ServiceParams {
  return {
    ...customerParams(form),
    model_id: form.model_id,
    fault_desc: form.fault_desc,
    series_no: '',
    make_no: form.make_no,
    buy_date: form.buy_date,
    repair_date: sentDate(form.visit?.date ?? ''),
    repair_time_interval: sentFrame(form.visit?.frame ?? ''),
    sex: form.isMan ? '男' : '女',
    origin_flag: '9',
  };
}

export function repairUpdateRequest(
  { order_id, telephone }: { order_id: string; telephone: string },
  visit: Visit,
  region: RegionIds | undefined,
): ServiceParams {
  // Names an order that exists, so it repeats no customer data but the telephone. The date is
  // reshaped as in `repairRequest`, while the frame goes out as it is given.
  return {
    order_id,
    telephone,
    repair_date: sentDate(visit.date),
    repair_time_interval: visit.frame,
    ...regionParams(region),
    origin_flag: '10',
  };
}

export function reservationRequest(form: ReservationForm): ServiceParams {
  const { service_type, other_require } = form;
  return { ...customerParams(form), service_type, prod_code: '', other_require, origin_flag: '11' };
}
