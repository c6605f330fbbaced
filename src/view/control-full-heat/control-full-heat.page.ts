/*
 * Puts the controls of a ventilation unit on a page, with most of the behaviour inherited from
 * UnitPage. The services in the providers list are created for each page instance, so the page and
 * the components inside it share one VentilationControl that ends with the page. The mode list is
 * derived from that service, and its pictures are registered by the import of './pictures', which
 * is needed for its side effect alone.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CommandDialogs } from '../../services/control/command-dialogs';
import { VentilationControl } from '../../services/control/ventilation-control';
import { HomeCreation } from '../../services/home/home-creation';
import { RealThing } from '../../services/virtual/real-thing';
import { NothingComponent } from '../../ui/nothing/nothing.component';
import { PictureComponent } from '../../core/picture/picture.component';
import { UnitEmblemComponent } from '../control/unit-emblem.component';
import { UnitFooterComponent } from '../control/unit-footer.component';
import { UnitLightComponent } from '../../ui/unit-light/unit-light.component';
import { UnitPage } from '../control/unit-page';
import { FanWheelComponent } from '../control/fan-wheel.component';
import { ModeWheelComponent } from '../control/mode-wheel.component';
import { UnitHeaderComponent } from '../control/unit-header.component';
import './pictures';

/** The page of a full-heat ventilation unit, which has no temperature to set. */
@Component({
  selector: 'page-control-full-heat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FanWheelComponent,
    ModeWheelComponent,
    NothingComponent,
    PictureComponent,
    TranslatePipe,
    UnitEmblemComponent,
    UnitFooterComponent,
    UnitHeaderComponent,
    UnitLightComponent,
  ],
  providers: [CommandDialogs, HomeCreation, RealThing, VentilationControl],
  templateUrl: './control-full-heat.page.html',
  styleUrls: ['../control/unit-page.scss', '../../styles/switches.scss'],
  host: { '[class]': 'light()' },
})
export class ControlFullHeatPage extends UnitPage {
  protected readonly control = inject(VentilationControl);
  /**
   * The picture name is built from the mode number, so mode 2 asks for "icon_ventilation_2". A new
   * mode number needs an entry under the same pattern in the picture list.
   */
  protected readonly modes = computed(() =>
    this.control.modeArray().map(({ modeId, modeName }) => ({
      id: modeId,
      name: modeName,
      picture: `icon_ventilation_${modeId}`,
    })),
  );
}
