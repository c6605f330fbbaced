import { Plain, Refusal, type CloudRequest, type Handlers } from '../routing.ts';

/** The places that the map service knows; any position is in the nearest of them. */
const places = [
  {
    lat: 30.18,
    lng: 120.09,
    province: '浙江省',
    city: '杭州市',
    district: '西湖区',
    street: '云栖路',
    adcode: '330106',
    business: '云栖小镇',
  },
  {
    lat: 39.01,
    lng: 117.71,
    province: '天津市',
    city: '天津市',
    district: '滨海新区',
    street: '洞庭路',
    adcode: '120116',
    business: '开发区',
  },
  {
    lat: 31.22,
    lng: 121.54,
    province: '上海市',
    city: '上海市',
    district: '浦东新区',
    street: '世纪大道',
    adcode: '310115',
    business: '花木',
  },
];

function nearestTo(lat: number, lng: number) {
  const distance = (place: (typeof places)[number]) => Math.hypot(place.lat - lat, place.lng - lng);
  return places.reduce((nearest, place) => (distance(place) < distance(nearest) ? place : nearest));
}

/** The map service answers in the form of a script, once around the answer and once to see that it is expected. */
function script(callback: string, answer: unknown): Plain {
  if (!/^[\w.]+$/.test(callback)) throw new Refusal('400', '参数有误', 'Parameter error');
  return new Plain(`${callback}&&${callback}(${JSON.stringify(answer)})`, 'text/javascript');
}

const serviceOrders = ({ log, path, query }: CloudRequest) => {
  log(`${path}?method=${query['method']} is not built yet`);
  return new Plain(JSON.stringify({ flag: 0, data: [] }), 'application/json');
};

export const outsidePaths: Handlers = {
  'GET /geocoder/v2/': ({ query }) => {
    const [lat, lng] = (query.location ?? '').split(',').map(Number);
    if (!Number.isFinite(lat) || !Number.isFinite(lng))
      return script(query.callback, { status: 2, message: 'Parameter Invalid' });
    const { business, lat: _lat, lng: _lng, ...addressComponent } = nearestTo(lat, lng);
    const { province, city, district, street } = addressComponent;
    const formatted_address = [province, city, district, street].join('');
    return script(query.callback, {
      status: 0,
      result: { location: { lat, lng }, formatted_address, business, addressComponent },
    });
  },

  'GET /REZIVOR/WxHttpAction.action': serviceOrders,
  'GET /REZIVOR/TIRO2HttpAction.action': serviceOrders,
};
