import { Directive, computed, inject, input } from '@angular/core';
import { BaseComponent } from '../../core/base-component';
import { StaticVariable } from '../../core/static-variable';
import { AirMonitorService } from '../../services/air-monitor/air-monitor.service';
import { CommonService } from '../../services/common.service';

/** What the pages behind an air monitor's own have in common: they are opened with the monitor that they ask about. */
@Directive()
export abstract class MonitorPage extends BaseComponent {
  readonly homeId = input(StaticVariable.currentHomeId);
  readonly boxCode = input.required<string>();

  protected readonly monitor = computed(() => ({ homeId: this.homeId(), boxCode: this.boxCode() }));
  protected readonly airMonitorService = inject(AirMonitorService);
  protected readonly commonService = inject(CommonService);
}
