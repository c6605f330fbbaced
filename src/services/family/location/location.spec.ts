import { TestBed } from '@angular/core/testing';
import { settle } from '../../../testing/session-fixture';
import { MapService } from '../../map.service';
import { HttpService } from '../../requests/http.service';
import { ChosenPlace } from './chosen-place';
import { PlaceSearch } from './place-search';
import { namesFrom, namesIn, regionNamesOf } from './regions';

const districts = [
  { level: '3', cityName: '南昌市', regionName: '西湖区', regionCode: '360103' },
  { level: '3', cityName: '杭州市', regionName: '西湖区', regionCode: '330106' },
];

function setUp(mapService: object): void {
  TestBed.configureTestingModule({
    providers: [
      [ChosenPlace, PlaceSearch],
      { provide: MapService, useValue: mapService },
      { provide: HttpService, useValue: { httpGet: async () => ({ data: districts }) } },
    ],
  });
}

it.each([
  ['北京市 北京市 东城区', ['北京市', '北京市', '东城区']],
  ['山东省青岛市市南区', ['山东省', '青岛市', '市南区']],
  ['天津市滨海新区', ['', '天津市', '滨海新区']],
  ['null null null', ['', '', '']],
  ['undefined undefined undefined', ['', '', '']],
])('the address "%s" names %j', (position1, names) => {
  expect(namesIn(regionNamesOf(position1))).toEqual(names);
});

it.each([
  [
    'abroad',
    async () => ({ status: 0, result: { addressComponent: { country_code: 26000 } } }),
    'ADDRESS_UPDATE.INVALID_ADDRESS',
  ],
  ['that the map does not know', async () => ({ status: 2 }), undefined],
  ['without an answer', () => Promise.reject(new Error('gone')), undefined],
])('a tap %s leaves place and marker where they were', async (_, reverseGeocode, refusal) => {
  setUp({ reverseGeocode });
  const chosen = TestBed.inject(ChosenPlace);
  const before = chosen.picked();
  expect(await chosen.takePoint({ lat: 1, lng: 2 })).toBe(refusal);
  expect(chosen.picked()).toEqual(before);
  expect(chosen.marker()).toMatchObject({ lat: before.latitude, lng: before.longitude });
});

it('a found place gets the code of its own city’s district, and an unknown one keeps the code', async () => {
  setUp({});
  const chosen = TestBed.inject(ChosenPlace);
  chosen.change(namesFrom(['江西省', '南昌市', '西湖区']));
  await chosen.getData();
  chosen.takeFound({ name: '断桥', city: '杭州市' });
  expect(chosen.picked().districtCode).toBe('330106');
  chosen.takeFound({ name: '某处', area: '没有的区' });
  expect(chosen.picked().districtCode).toBe('330106');
});

it('the places for an earlier text are dropped, however late they come', async () => {
  const answers: (() => void)[] = [];
  setUp({
    suggestPlaces: async (text: string) => [text],
    placeDetails: ([name]: string[]) => new Promise((resolve) => answers.push(() => resolve([{ name }]))),
  });
  const search = TestBed.inject(PlaceSearch);
  for (const text of ['西', '西湖']) {
    void search.queryBDMap(text, '杭州市');
    await settle();
  }
  answers.reverse().forEach((answer) => answer());
  await settle();
  expect(search.results()).toEqual([{ name: '西湖' }]);
});
