/*
 * Shows a home with its members and devices, and lets the user rename it or leave it. ShownHome
 * carries the state: it is opened once with the id and the row, loads its data on every entry, and
 * is told when the page is left. The services listed as providers live and end with the page,
 * while HomeExit comes from outside it. Events from elsewhere in the app cause further loads.
 */
import { ChangeDetectionStrategy, Component, type OnInit, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { PlcType } from '../../../core/codes/device-codes';
import { isPresent } from '../../../core/ids';
import { StaticVariable } from '../../../core/static-variable';
import { SERVICE_ON } from '../../../services/family/after-sales';
import { DeviceChanges } from '../../../services/family/detail/device-changes';
import { DeviceEntries } from '../../../services/family/detail/device-entries';
import { HomeExit } from '../../../services/family/detail/home-exit';
import { HomeMembers } from '../../../services/family/detail/home-members';
import { HomeSettings } from '../../../services/family/detail/home-settings';
import { ShownHome } from '../../../services/family/detail/shown-home';
import { HomeChanges } from '../../../services/family/home-changes';
import { LONGEST_NAME } from '../../../services/family/home-form';
import { HomeRequests } from '../../../services/family/home-requests';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { NotLoadedComponent } from '../../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { ScrollEndsTypingDirective } from '../../../ui/scroll-ends-typing.directive';
import { ToggleComponent } from '../../../ui/toggle/toggle.component';
import '../pictures';
import { GatewaysComponent } from './gateways.component';
import { MembersComponent } from './members.component';
import { MonitorsComponent } from './monitors.component';
import { PillowsComponent } from './pillows.component';
import { WaitingComponent } from './waiting.component';

const RELOADS_ON = ['nbrelieve', 'nbUpdateTime', 'nbresearch', 'BACK_FROM_ROOM'] as const;
const SOCKETS: readonly number[] = [PlcType.AMPERE_SOCKET_10, PlcType.AMPERE_SOCKET_16];
const DELAY_WITHOUT_HOME = 500;

/** Who and what belongs to a home. */
@Component({
  selector: 'page-family-detail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FormFieldComponent,
    GatewaysComponent,
    MembersComponent,
    MonitorsComponent,
    NotLoadedComponent,
    PageHeaderComponent,
    PictureComponent,
    PillowsComponent,
    ScrollEndsTypingDirective,
    ToggleComponent,
    TranslatePipe,
    WaitingComponent,
  ],
  providers: [DeviceChanges, DeviceEntries, HomeChanges, HomeMembers, HomeRequests, HomeSettings, ShownHome],
  templateUrl: './family-detail.page.html',
  styleUrl: './family-detail.page.scss',
})
export class FamilyDetailPage extends BaseComponent implements OnInit {
  readonly homeId = input<number | string>();
  /** The home's row in the list of homes. */
  readonly index = input<number>();

  protected readonly home = inject(ShownHome);
  protected readonly settings = inject(HomeSettings);
  protected readonly entries = inject(DeviceEntries);
  private readonly homeExit = inject(HomeExit);

  protected readonly longestName = LONGEST_NAME;
  protected readonly isServiceOn = computed(() => this.home.serviceFlg() === SERVICE_ON);
  /**
   * A gateway without a list of accessories counts as having no socket. The type goes through
   * Number because includes compares strictly, and a code held as text would never match.
   */
  protected readonly haveSocket = computed(() =>
    this.home
      .deviceList()
      .some(({ plcList }) => plcList?.some(({ plcType }) => SOCKETS.includes(Number(plcType)))),
  );

  ngOnInit(): void {
    this.home.open(this.homeId() ?? '', this.index());
    // Shared by the whole app; going back through the method below empties it again.
    StaticVariable.CURRENT_PAGE = 'familyDetailPage';
    for (const topic of RELOADS_ON) this.subscribe(topic, () => void this.home.getData());
    // The delay of 0 lets the handling of the event finish before the flag changes.
    this.subscribe('leaveModeChange', () => this.timers.after(0, () => this.home.serviceFlg.set('0')));
  }

  ionViewWillEnter(): void {
    this.home.enter();
    // This also runs on return from a page opened on top, so what was changed there is loaded.
    // Without an id the load is put off by the delay above.
    if (isPresent(this.homeId())) void this.home.getData();
    else this.timers.after(DELAY_WITHOUT_HOME, () => void this.home.getData());
  }

  ionViewWillLeave(): void {
    this.home.leave();
  }

  protected readonly reload = () => this.home.getData();

  protected back(): Promise<void> {
    StaticVariable.CURRENT_PAGE = '';
    return this.closePage();
  }

  protected async updateFamilyName(): Promise<void> {
    // The page closes only after a successful change. It may have been left during the wait, and
    // closing then would hit whichever page is on top.
    if ((await this.settings.updateFamilyName()) && !this.destroyRef.destroyed) await this.back();
  }

  protected async familyOut(): Promise<void> {
    // The second argument ends a quotation around the name: for a home called Lake it is 'Lake”?'.
    // Without consent nothing is sent.
    if (!(await this.home.confirm('FAMILY_DETAIL.MSG_2', `${this.home.homeName()}”?`))) return;
    const { homeId, userId, sign } = this.home;
    const goesTo = await this.home.covered(this.homeExit.familyOut(homeId, userId, sign));
    // The answer may come after the page has gone, and must not move the user then. Otherwise
    // 'list' goes one page back, 'dashboard' drops all pages above the root, and any other answer
    // leaves the page open.
    if (this.destroyRef.destroyed) return;
    if (goesTo === 'list') await this.back();
    if (goesTo === 'dashboard') await this.pages.popToRoot();
  }
}
