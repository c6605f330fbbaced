/*
 * Takes the louvre logic through its whole course: register 20 gives a model, the model gives
 * directions and positions, a change of mode refits the positions, and the selection becomes
 * command fields. The lists are plain data handed from call to call, so one service instance
 * serves every case.
 */
import { TestBed } from '@angular/core/testing';
import { WindDirectionHandlerService } from './wind-direction-handler.service';

describe('louvres', () => {
  const service = TestBed.inject(WindDirectionHandlerService);
  const COOL = 1;
  const HEAT = 4;

  // Pairs without a model make the service warn, which some rows below do on purpose.
  beforeEach(() => vi.spyOn(console, 'warn').mockReturnValue());
  afterEach(() => vi.restoreAllMocks());

  // Position 15 says whether there are louvres at all. Digits 2 and 3 count up and down, digits 0
  // and 1 left and right, read as decimals: '1001' gives 1 and 10, hence 'fourDirections'.
  it.each([
    ['0000000000100001', 'fourDirections0'],
    ['0101000000000001', 'oneDirections'],
    ['0001000000000001', 'fourDirections'],
    ['1001000000000001', 'fourDirections'],
    ['0101000000000000', undefined],
    ['0100000000000001', undefined],
    ['1010000000100111', undefined],
    ['', undefined],
  ])('register 20 %s: %s', (modbus20, model) => {
    const pair = service.analysisOfWindDeflector(modbus20);
    expect(pair && service.getMachineFunction(pair)).toBe(model);
  });

  // Heat has eight positions, cooling six, with automatic last in both. Gear 7 at index 6 is
  // therefore cut to index 4, gear 5, while automatic moves between 7 and 5 instead of being cut.
  it.each([
    { change: 'gear 7 from heat to cool', from: HEAT, index: 6, to: COOL, gear: '5' },
    { change: 'automatic from heat to cool', from: HEAT, index: 7, to: COOL, gear: '0' },
    { change: 'gear 2 from heat to cool', from: HEAT, index: 1, to: COOL, gear: '2' },
    { change: 'gear 5 from cool to heat', from: COOL, index: 4, to: HEAT, gear: '5' },
    { change: 'automatic from cool to heat', from: COOL, index: 5, to: HEAT, gear: '0' },
  ])('$change becomes $gear', ({ from, index, to, gear }) => {
    const page = { windUpAndDownBoardIndex: index };
    const gears = service.createWindshieldMode(service.createUpAndDownWindshieldModeByDeviceMode(from));
    const fitted = service.checkWindshieldModeByDeviceMode(to, gears, index, page);
    expect(fitted.filter(({ isSelect }) => isSelect)).toEqual([fitted[page.windUpAndDownBoardIndex]]);
    expect(fitted[page.windUpAndDownBoardIndex].classNameIndex).toBe(gear);
  });

  it('keeps the positions while the new mode has the same', () => {
    const page = { windUpAndDownBoardIndex: 2 };
    const gears = service.createWindshieldMode(service.createUpAndDownWindshieldModeByDeviceMode(COOL));
    // An equal count returns the very same list and leaves the page's index alone.
    expect(service.checkWindshieldModeByDeviceMode(2, gears, 2, page)).toBe(gears);
    expect(page.windUpAndDownBoardIndex).toBe(2);
  });

  it('sends the chosen positions, and automatic for both while the air is supplied in 3D', () => {
    const upAndDown = service.createWindshieldMode(['gear1', 'gear3']);
    const leftAndRight = service.createLeftAndRightWindshieldMode('oneDirections');
    const directions = service.createWindDirectionMode('oneDirections');
    // This is a copy, so `directions` itself stays without a selection for the calls that follow.
    const in3D = service.setWindDirectionMode('airSupply3D', true, directions);
    upAndDown[1].isSelect = true;

    // `adCtrl2` is present but undefined here, which `toEqual` treats as absent.
    expect(service.buildPostValue('oneDirections', directions, upAndDown, leftAndRight)).toEqual({
      adCtrl1: '3',
    });
    // Index 7 is automatic, sent as '0'.
    leftAndRight[7].isSelect = true;
    expect(service.buildPostValue('oneDirections', directions, upAndDown, leftAndRight)).toEqual({
      adCtrl1: '3',
      adCtrl2: '0',
    });
    // This model drops the left and right choice although one is made.
    expect(service.buildPostValue('fourDirections', directions, upAndDown, leftAndRight)).toEqual({
      adCtrl1: '3',
    });
    expect(service.buildPostValue('oneDirections', in3D, upAndDown, leftAndRight)).toEqual({
      adCtrl1: '0',
      adCtrl2: '0',
    });
  });

  // Switching a direction off clears the whole list rather than falling back to another.
  it('has at most one direction selected', () => {
    const directions = service.createWindDirectionMode('oneDirections');
    const leftAndRight = service.setWindDirectionMode('windLeftAndRight', true, directions);
    expect(service.getCurrentWindDirectionMode(leftAndRight)).toBe('windLeftAndRight');
    const none = service.setWindDirectionMode('windLeftAndRight', false, leftAndRight);
    expect(service.getCurrentWindDirectionMode(none)).toBeUndefined();
  });
});
