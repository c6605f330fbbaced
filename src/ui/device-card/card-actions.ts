import type { Signal } from '@angular/core';
import type { SmartScene } from '../../core/records/home';
import type { BoxCard, DeviceCard, IuCard, PlcCard } from '../../services/home/device-card';

/** What the taps on a card do. The page around the cards provides those that it offers. */
export abstract class CardActions {
  /** The code of the card whose command is under way. The switches of all others rest until it is answered. */
  abstract readonly switching: Signal<string | undefined>;
  /** Without it, the cards open nothing. */
  abstract toDeviceControl?(card: DeviceCard): void;
  /** Switches an indoor unit or a socket. */
  abstract preControlAir(card: IuCard | PlcCard): void;
  /** Switches a linkage scene of an air monitor. */
  abstract updateBoxSmart?(scene: SmartScene, monitor: BoxCard): void;
}
