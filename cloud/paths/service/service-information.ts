/*
 * Stores feedback about the app and its devices, and looks up service points, products and
 * installation orders. Both feedback requests append to lists in the shared state, while the
 * lookups only filter what is there. The lookups are wrapped by `signedMethods`, so a wrong
 * signature is answered with flag 2 before any of them runs.
 */
import type { ServicePoint, UserFeedback } from '../../../src/core/records/service-information.ts';
import { type CloudRequest, type Handlers, ok, wrongParameter } from '../../routing.ts';
import { places } from '../../sample/places.ts';
import { regions } from '../../sample/regions.ts';
import { ownAccount } from '../account.ts';
import { addressOf } from '../map.ts';
import { asJson, signedMethods } from './service-methods.ts';

const MOST_POINTS = 4;

/** A service point stands at the first places that the map service knows in a district. */
function pointsIn(regionId: string): ServicePoint[] {
  const district = regions.find((row) => row.region_id === regionId)?.region_name;
  // District names can repeat across the country, so the first two digits of the code must agree
  // as well: for a region 330106, only places whose `adcode` begins with 33 are kept.
  return places
    .filter((place) => place.district === district && place.adcode.startsWith(regionId.slice(0, 2)))
    .slice(0, MOST_POINTS)
    .map((place) => ({ server_name: `${place.name}服务中心`, address: addressOf(place) }));
}

const isGrade = (grade: number) => [1, 2, 3, 4, 5].includes(grade);

export const serviceInformationPaths: Handlers = {
  'POST /api/appuser/users/:userId/feedback': (request: CloudRequest<UserFeedback | undefined>) => {
    const { userId } = ownAccount(request).user;
    const { appFeedback, ktFeedback, appGrade = 0, ktGrade = 0 } = request.body ?? {};
    // A missing grade has become 0 above, which is outside 1 to 5, so it is refused like a wrong
    // one.
    if (!appFeedback || !ktFeedback || !isGrade(appGrade) || !isGrade(ktGrade)) throw wrongParameter();
    request.state.feedback.push({ userId, appFeedback, ktFeedback, appGrade, ktGrade });
    return ok();
  },

  // The one method without a signature.
  'GET /REZIVOR/TIRO2HttpAction.action?method=saveAppKtEvaluate': ({ state, query }) => {
    // `method` only selects the handler; the other parameters are stored as they came.
    const { method: _method, ...values } = query;
    state.serviceFeedback.push(values);
    return asJson({ flag: 1 });
  },

  ...signedMethods(
    {
      getServerInfoByRegion: ({ query }) => ({ flag: 1, data: pointsIn(query.regionId) }),

      getProjectList: ({ state, query }) => ({
        flag: 1,
        data: state.products.filter(({ telephone }) => telephone === query.phones),
      }),

      getProjectInfo({ state, query }) {
        // `row_id` takes precedence, and `serial_no` is used only if it is missing or empty.
        const name = query.row_id ? 'row_id' : 'serial_no';
        const data = state.products.filter((product) => product[name] === query[name]);
        return { flag: data.length ? '1' : '0', data };
      },

      getPrEngineeringList: ({ state, query }) => ({
        flag: 1,
        data: state.installOrders.filter(({ telephone }) => telephone === query.phoneNumber),
      }),

      getPrEngineeringInfo({ state, query }) {
        const order = state.installOrders.find(({ row_id }) => row_id === query.row_id);
        // Spreading an undefined order adds nothing, so an unknown id is answered with flag 0
        // alone.
        return { flag: order ? 1 : 0, ...order };
      },
    },
    { getServerInfoByRegion: ['regionId'] },
  ),
};
