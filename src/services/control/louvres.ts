import { Injectable, computed, inject, signal } from '@angular/core';
import type { IuControlJson } from '../../core/records/command';
import type { ControlledUnit } from '../../core/records/control-page';
import {
  type LouvreModel,
  type WindDirection,
  type WindDirectionAlias,
  WindDirectionHandlerService,
  type WindshieldGear,
} from '../unit/wind-direction-handler.service';

/** The directions whose louvre stands in one of several positions. */
export type PlacedDirection = Exclude<WindDirectionAlias, 'airSupply3D'>;

interface Positions {
  gears: WindshieldGear[];
  /** Where the louvre stands. It counts as chosen only once the user has moved it. */
  index: number;
}

const NONE: Positions = { gears: [], index: 0 };

/** The louvres of one unit as they are set on its page. */
@Injectable()
export class Louvres {
  private readonly windDirectionHandlerService = inject(WindDirectionHandlerService);
  private readonly machineFunction = signal<LouvreModel | undefined>(undefined);
  readonly exist = computed(() => !!this.machineFunction());

  readonly windDirectionMode = signal<WindDirection[]>([]);
  /** The direction whose positions are shown. */
  readonly currentWindDirectionMode = signal<WindDirectionAlias | undefined>(undefined);
  private readonly positions = signal<Record<PlacedDirection, Positions>>({
    windUpAndDown: NONE,
    windLeftAndRight: NONE,
  });
  /** The positions that can be chosen now; none while air is supplied in three dimensions. */
  readonly shown = computed(() => {
    const alias = this.currentWindDirectionMode();
    if (!alias || alias === 'airSupply3D') return undefined;
    const { gears, index } = this.positions()[alias];
    return gears.length ? { alias, gears, index } : undefined;
  });

  /** Shows the louvres as the unit reports them. */
  read(modbus20: string, unit: ControlledUnit, mode: number): void {
    const handler = this.windDirectionHandlerService;
    const pair = handler.analysisOfWindDeflector(modbus20);
    const model = pair && handler.getMachineFunction(pair);
    this.machineFunction.set(model);
    if (!model) return;
    const directions = handler.createWindDirectionMode(model);
    const is3D = model === 'oneDirections' && handler.hasAirSupply3DByIu36(unit.iu36);
    const [first] = directions;
    this.windDirectionMode.set(
      handler.setWindDirectionMode(is3D ? 'airSupply3D' : first.alias, true, directions),
    );
    this.currentWindDirectionMode.set(first.alias);
    const upAndDown = handler.createWindshieldMode(handler.createUpAndDownWindshieldModeByDeviceMode(mode));
    const leftAndRight = handler.createLeftAndRightWindshieldMode(model);
    this.positions.set({
      windUpAndDown: { gears: upAndDown, index: indexOf(upAndDown, unit.iu33Ad1) },
      windLeftAndRight: { gears: leftAndRight, index: indexOf(leftAndRight, unit.iu33Ad2) },
    });
  }

  /** Another mode may have other positions. */
  fitToMode(mode: number): void {
    if (!this.exist()) return;
    const { gears, index } = this.positions().windUpAndDown;
    const page = { windUpAndDownBoardIndex: index };
    const fitting = this.windDirectionHandlerService.checkWindshieldModeByDeviceMode(
      mode,
      gears,
      index,
      page,
    );
    this.place('windUpAndDown', { gears: fitting, index: page.windUpAndDownBoardIndex });
  }

  /** Chooses a direction, or none when it was the chosen one. */
  windDirectionModeClick({ alias, isSelect }: WindDirection): void {
    const handler = this.windDirectionHandlerService;
    this.windDirectionMode.update((directions) => handler.setWindDirectionMode(alias, !isSelect, directions));
    this.currentWindDirectionMode.set(handler.getCurrentWindDirectionMode(this.windDirectionMode()));
  }

  choose(alias: PlacedDirection, index: number): void {
    const gears = this.positions()[alias].gears.map((gear, place) => ({
      ...gear,
      isSelect: place === index,
    }));
    this.place(alias, { gears, index });
  }

  get is3D(): boolean {
    return !!this.windDirectionHandlerService.checkHasAirSupply3D(this.windDirectionMode());
  }

  /** What a command says about the louvres. */
  command(): Pick<IuControlJson, 'adCtrl1' | 'adCtrl2'> {
    const model = this.machineFunction();
    if (!model) return {};
    const { windUpAndDown, windLeftAndRight } = this.positions();
    return this.windDirectionHandlerService.buildPostValue(
      model,
      this.windDirectionMode(),
      windUpAndDown.gears,
      windLeftAndRight.gears,
    );
  }

  private place(alias: PlacedDirection, positions: Positions): void {
    this.positions.update((all) => ({ ...all, [alias]: positions }));
  }
}

/** Units report "0" for automatic, which comes last, and positions from "1" on, also some that the mode lacks. */
function indexOf(gears: readonly WindshieldGear[], reported = '1'): number {
  const automatic = gears.length - 1;
  return Math.max(0, reported === '0' ? automatic : Math.min(Number(reported), automatic) - 1);
}
