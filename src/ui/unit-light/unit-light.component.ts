import { ChangeDetectionStrategy, Component, input } from '@angular/core';

export type UnitLight = 'cooling' | 'heating' | 'off' | 'fault';

/** The light on top of a device's page. One fades into the other when the device does something else. */
@Component({
  selector: 'app-unit-light',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (one of all; track one) {
      <div [class]="one" [class.shines]="one === light()"></div>
    }
  `,
  styles: `
    :host,
    div {
      position: absolute;
      inset: 0;
      pointer-events: none;
    }
    div {
      background: var(--wash) no-repeat;
      opacity: 0;
      transition: opacity var(--time-move);
    }
    .shines {
      opacity: 1;
    }
  `,
})
export class UnitLightComponent {
  readonly light = input.required<UnitLight>();
  protected readonly all: UnitLight[] = ['cooling', 'heating', 'off', 'fault'];
}
