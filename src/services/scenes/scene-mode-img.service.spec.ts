import { SceneModeImgService } from './scene-mode-img.service';

const pictures = new SceneModeImgService();

it.each([
  [1, '9', '01', 'icon_mode_year_wet_selected'],
  ['0', 9, '01', 'icon_mode_year_wet'],
  ['', '', '01', 'icon_auto'],
  ['1', 2, '4D', 'icon_mode_heating_selected'],
  ['1', 4, '4D', undefined],
  [2, 1, '01', undefined],
  [undefined, 1, '01', undefined],
  [1, undefined, '01', undefined],
  [1, 11, '01', undefined],
])('draws power %j in mode %j of kind %s', (onoff, mode, iuType, picture) => {
  expect(pictures.getIUModeImg(onoff, mode, iuType)).toBe(picture);
});

it('lights a fan speed for the text "1" alone, and knows no code beyond its tables', () => {
  expect([
    pictures.getIuWindImg(7, '1'),
    pictures.getIuWindImg('6', 1),
    pictures.getIuWindImg(8, '1'),
  ]).toEqual(['icon_additional_mute_selected', 'icon_additional_mute', undefined]);
  expect([pictures.getIuModeName('10'), pictures.getIuModeName(11)]).toEqual(['供热模式', undefined]);
  expect(pictures.getIuWindName(5)).toBe('中低风');
});
