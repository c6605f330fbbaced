/*
 * Answers map requests from the fixed list `places`: addresses to positions and back, suggestions
 * and details, besides two simple web pages and drawn tiles. The record for a lookup goes through
 * `answer`, which sends it as JSON or as a script that calls the named callback. Nothing here
 * changes any state.
 */
import { type CloudRequest, type Handlers, Plain, wrongParameter } from '../routing.ts';
import { places, type Place } from '../sample/places.ts';
import { drawTile } from '../tiles.ts';

/**
 * Sent as an ordinary answer with a status, not thrown, when a location cannot be read or a
 * suggestion has no query.
 */
const INVALID = { status: 2, message: 'Parameter Invalid' };
const MOST_SUGGESTIONS = 10;

/** Who names a callback is answered with a script, once around the answer and once to see that it is expected. */
function answer({ query: { callback } }: CloudRequest, record: object): Plain {
  if (callback === undefined) return new Plain(JSON.stringify(record), 'application/json');
  // The name becomes part of the script as it stands, so it may consist only of letters, digits,
  // underscores and dots.
  if (!/^[\w.]+$/.test(callback)) throw wrongParameter();
  return new Plain(`${callback}&&${callback}(${JSON.stringify(record)})`, 'text/javascript');
}

/**
 * The set drops the city when it equals the province, as in Shanghai, which would otherwise be
 * named twice.
 */
export const addressOf = ({ province, city, district, street, number }: Place) =>
  [...new Set([province, city]), district, street, number].join('');

function placeAt(location = '') {
  // Latitude comes first, as in `31.2,121.5`. With a single number `lng` is undefined and the
  // check below fails.
  const [lat, lng] = location.split(',').map(Number);
  if (!Number.isFinite(lat) || !Number.isFinite(lng)) return INVALID;
  // Distance in degrees on a flat plane. It serves to rank the places and is no length in metres.
  const distance = (place: Place) => Math.hypot(place.lat - lat, place.lng - lng);
  const place = places.reduce((nearest, other) => (distance(other) < distance(nearest) ? other : nearest));
  const { country, province, city, district, street, number, adcode } = place;
  return {
    status: 0,
    result: {
      location: { lat, lng },
      formatted_address: addressOf(place),
      business: place.name,
      addressComponent: {
        country_code: country,
        province,
        city,
        district,
        street,
        street_number: number,
        adcode,
      },
    },
  };
}

/** The place of which an address names the most. */
function positionOf(address: string) {
  // Scores 0 to 4. An address with the city and street of a place scores 2 and beats a place of
  // which it has only the city.
  const fit = ({ city, district, street, name }: Place) =>
    [city, district, street, name].filter((part) => address.includes(part)).length;
  // Among equal scores the earlier place in the list wins.
  const place = places.reduce((best, other) => (fit(other) > fit(best) ? other : best));
  if (!fit(place)) return { status: 1, message: 'No result' };
  return { status: 0, result: { location: { lng: place.lng, lat: place.lat } } };
}

/** Stands in for a web page of the map service: it says what it was asked. */
function pageOf(title: string, { query }: CloudRequest): Plain {
  // Replaces the signs in one pass, so the `&` of a new `&#60;` is not replaced again.
  const asText = (text: string) => text.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`);
  const lines = Object.entries(query).map(([name, value]) => `<p>${asText(`${name}: ${value}`)}</p>`);
  const head = `<!doctype html><meta name="viewport" content="width=device-width"><title>${title}</title>`;
  return new Plain(`${head}<h1>${title}</h1>${lines.join('')}`, 'text/html');
}

export const mapPaths: Handlers = {
  'GET /geocoder/v2/': (request) => {
    const { address, location } = request.query;
    // An address takes precedence when a location is given too.
    return answer(request, address === undefined ? placeAt(location) : positionOf(address));
  },

  'GET /place/v2/suggestion': (request) => {
    const { query, region, city_limit } = request.query;
    if (!query) return answer(request, INVALID);
    // `region` narrows the search only together with `city_limit=true`; on its own it has no
    // effect.
    const isLimited = city_limit === 'true' && !!region;
    const result = places
      .filter(
        (place) => (!isLimited || place.city === region) && (place.name + addressOf(place)).includes(query),
      )
      .slice(0, MOST_SUGGESTIONS)
      .map(({ uid, name, city, district }) => ({ uid, name, city, district }));
    return answer(request, { status: 0, result });
  },

  'GET /place/v2/detail': (request) => {
    // The answer follows the order of the uids asked for. Unknown ones are left out without an
    // error.
    const result = (request.query['uids'] ?? '')
      .split(',')
      .flatMap((uid) => places.filter((place) => uid && place.uid === uid))
      .map((place) => {
        const { uid, name, province, city, district: area, lat, lng } = place;
        return { uid, name, address: addressOf(place), province, city, area, location: { lat, lng } };
      });
    return answer(request, { status: 0, result });
  },

  'GET /direction': (request) => pageOf('驾车路线', request),

  'GET /place/search': (request) => pageOf('周边搜索', request),

  'GET /tiles/:zoom/:x/:y.svg': ({ params: { zoom, x, y } }) =>
    new Plain(drawTile(Number(zoom), Number(x), Number(y)), 'image/svg+xml'),
};
