import { inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { TABS, Tabs } from '../../core/navigation/tabs';

/**
 * Stops the dashboard's timers. Call while a page is being created: its code may have taken so long to load that the
 * user is back on the dashboard, which must then go on.
 */
export function restDashboard(): void {
  if (inject(Tabs).selected() !== TABS.home) inject(EventBus).publish('device');
}
