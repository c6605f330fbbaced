/*
 * Lets the user set a home's place by region wheels, typed street, map point, the phone's position
 * or a search result. All of these write into the one ChosenPlace, from which the template, the
 * map and save read, so the last change wins. ngOnInit fills it from the inputs before anything
 * else can change it. On saving, the picked place goes either to the service through HomeChanges
 * or, without a home id, to the callback. The page closes only once that has succeeded.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../../core/base-component';
import { isPresent } from '../../../core/ids';
import type { FoundPlace, MapPoint, PickedLocation } from '../../../core/records/place';
import { Phone } from '../../../platform/phone';
import { SoftKeyboard } from '../../../platform/screen/soft-keyboard';
import { CommonService } from '../../../services/common.service';
import { DeviceService } from '../../../services/device/device.service';
import { LocationGate } from '../../../services/device/location-gate';
import { HomeChanges } from '../../../services/family/home-changes';
import { HomeRequests } from '../../../services/family/home-requests';
import { ChosenPlace, SOMEWHERE } from '../../../services/family/location/chosen-place';
import { PlaceSearch } from '../../../services/family/location/place-search';
import { namesFrom, regionNamesOf } from '../../../services/family/location/regions';
import type { Refusals } from '../../../services/home/service-answers';
import { STALE } from '../../../services/requests/sure-writes';
import { FormFieldComponent } from '../../../ui/form-field/form-field.component';
import { LiveListComponent } from '../../../ui/lists/live-list.component';
import { MapViewComponent } from '../../../ui/map/map-view.component';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { PictureComponent } from '../../../core/picture/picture.component';
import { Logger } from '../../../platform/logger';
import { WheelPickers } from '../../../ui/wheel-picker/wheel-pickers';
import { chainedBy, chainedWheels } from '../../../ui/wheel-picker/wheels';

/**
 * Maps a reply's code to the text shown for it. A code without an entry, such as '200', shows
 * nothing from here.
 */
const REFUSALS: Refusals = {
  '400': 'COMMON.ERROR_PARAM',
  '500': 'COMMON.ERROR_SERVER',
  '201': 'ADDRESS_UPDATE.MSG_201',
  '202': 'ADDRESS_UPDATE.MSG_202',
  '203': 'ADDRESS_UPDATE.MSG_203',
  '204': 'ADDRESS_UPDATE.MSG_204',
  '230': 'ADDRESS_UPDATE.MSG_230',
};

/** Also says that the home was changed meanwhile. */
const IS_STALE = ['204'];

/** The map has drawn the new place by then. */
const SETTLING_TIME = 3000;
/** A page that was pushed about has come to rest by then. */
const CARET_DELAY = 500;

/** Chooses where a home is. With a home it saves that; without one it hands it to the page that creates the home. */
@Component({
  selector: 'page-address-update',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FormFieldComponent,
    LiveListComponent,
    MapViewComponent,
    PageHeaderComponent,
    PictureComponent,
    TranslatePipe,
  ],
  providers: [ChosenPlace, HomeChanges, HomeRequests, PlaceSearch],
  templateUrl: './address-update.page.html',
  styleUrl: './address-update.page.scss',
  host: {
    '(touchstart)': 'hideCaret()',
    '(touchend)': 'showCaretSoon()',
    '(touchcancel)': 'showCaretSoon()',
  },
})
export class AddressUpdatePage extends BaseComponent implements OnInit {
  readonly position1 = input<string>();
  readonly position2 = input<string>();
  readonly lat = input<number | string>();
  readonly lng = input<number | string>();
  readonly regionCode = input<string>();
  readonly homeId = input<number | string>();
  readonly updateTime = input<number>();
  /**
   * Used only when there is no home id. It is awaited before the page closes, so a callback that
   * rejects leaves the page open.
   */
  readonly callback = input<(picked: PickedLocation) => Promise<unknown>>();

  protected readonly chosen = inject(ChosenPlace);
  protected readonly search = inject(PlaceSearch);
  private readonly requests = inject(HomeRequests);
  private readonly changes = inject(HomeChanges);
  private readonly locationGate = inject(LocationGate);
  private readonly deviceService = inject(DeviceService);
  private readonly logger = inject(Logger);
  private readonly wheelPickers = inject(WheelPickers);
  private readonly keyboard = inject(SoftKeyboard);
  private readonly phone = inject(Phone);
  private readonly commonService = inject(CommonService);

  private readonly map = viewChild(MapViewComponent);
  /** Nothing until the phone has said whether it locates. */
  protected readonly hasMap = signal<boolean | undefined>(undefined);
  protected readonly isSearching = signal(false);
  protected readonly isCaretHidden = signal(false);
  protected readonly region = computed(() => this.chosen.names().filter(Boolean).join(' '));
  /**
   * Set by the first turn of a wheel. Until then the region dialog does not accept, even if its
   * wheels already show a full region.
   */
  private wasWheelMoved = false;
  /**
   * Holds off a second tap while the regions load or the wheels are open.
   */
  private isAskingRegion = false;
  /**
   * Set only after success, so that a save that was refused can be tried again.
   */
  private isSaved = false;

  ngOnInit(): void {
    // The change is written against this id and time stamp, so both must be in place before save
    // can run.
    this.changes.homeId = this.homeId() ?? '';
    this.changes.updateTime = this.updateTime();
    // Inputs may be strings: '31.2' becomes 31.2. Missing or unreadable coordinates give NaN,
    // which is falsy, so the place falls back to SOMEWHERE.
    this.chosen.change({
      ...regionNamesOf(this.position1()),
      position2: this.position2() ?? '',
      lat: Number(this.lat()) || SOMEWHERE.lat,
      lng: Number(this.lng()) || SOMEWHERE.lng,
      districtCode: this.regionCode(),
    });
    // Asks for the regions early; askRegion awaits the same method again when the wheels are
    // needed.
    void this.chosen.getData();
    // Until the gate answers, hasMap stays undefined, so the template can tell waiting from a
    // refusal, which is false.
    void this.locationGate
      .pass('map', this.destroyRef)
      .then((passage) => this.hasMap.set(passage === 'open'));
  }

  ionViewWillLeave(): void {
    // The wheels are opened through an injected service, not inside this page's template, so
    // leaving has to cancel them explicitly.
    this.wheelPickers.cancelAll();
  }

  protected back(): void {
    // During a search, going back ends only the search; the next press closes the page.
    if (this.isSearching()) this.endSearch();
    else void this.closePage();
  }

  // The region and the street

  protected async toAddress(): Promise<void> {
    if (this.isAskingRegion) return;
    this.isAskingRegion = true;
    // The flag is lowered in finally, so a failed request cannot lock the region field for good.
    const names = await this.askRegion().finally(() => (this.isAskingRegion = false));
    // No names means that the wheels were dismissed or the regions did not come; the earlier
    // region then stays.
    if (names) this.chosen.takeRegion(namesFrom(names));
  }

  private async askRegion(): Promise<string[] | undefined> {
    const regions = await this.chosen.getData();
    // The regions may arrive after the page is gone, and wheels must not open over another page.
    if (!regions || this.destroyRef.destroyed) return undefined;
    const labels = ['PROVINCE', 'CITY', 'DISTRICT'].map((level) => this.text(`ADDRESS_UPDATE.NULL_${level}`));
    const choice = await this.wheelPickers.ask({
      title: this.text('FAMILY_DETAIL.IN_THE_AREA'),
      wheels: chainedWheels(labels, regions.below, this.chosen.names()),
      // Each turn is noted, then passed on to chainedBy, which works out the wheels from the same
      // region tree that they were first built from.
      turned: (wheels, turned) => {
        this.wasWheelMoved = true;
        return chainedBy(regions.below)(wheels, turned);
      },
      accept: (choice) => {
        // Every wheel needs a text: a province and a city with an empty district are turned down
        // with a message. Returning false refuses the choice.
        const isComplete = this.wasWheelMoved && choice.every(({ text }) => text);
        if (!isComplete) this.tell('SERVE.RIGHT_AREA');
        return isComplete;
      },
    });
    return choice?.map(({ text }) => text);
  }

  protected typeStreet(position2: string): void {
    this.chosen.change({ position2 });
    // On Apple devices each typed change also asks for the district; on other phones typing
    // changes only the street.
    if (this.phone.isAppleDevice) this.chosen.lookUpDistrict();
  }

  /** A web view leaves the caret behind when the page moves under a finger. */
  protected hideCaret(): void {
    // A new touch cancels the pending return of the caret; otherwise a timer from the touch before
    // could show it in mid-movement.
    this.timers.stop('caret');
    // Only a focused text area has its caret hidden. Touching the page with nothing or another
    // kind of field in focus sets this to false.
    this.isCaretHidden.set(document.activeElement instanceof HTMLTextAreaElement);
  }

  protected showCaretSoon(): void {
    // The timer shares the name 'caret' with hideCaret, which is how that method can stop it.
    this.timers.after(CARET_DELAY, () => this.isCaretHidden.set(false), 'caret');
  }

  // The map

  protected async pick(point: MapPoint): Promise<void> {
    this.endSearch();
    // takePoint yields a text key when the point cannot be used and something falsy otherwise. The
    // key is shown only while the page still exists.
    const refusal = await this.whileReading(this.chosen.takePoint(point));
    if (refusal && !this.destroyRef.destroyed) this.tell(refusal);
  }

  protected async getLocation(): Promise<void> {
    // The user may spend a while in the permission dialog, so the page is checked again after the
    // wait.
    if (!(await this.mayLocate()) || this.destroyRef.destroyed) return;
    this.showReading();
    // A failed reading counts as no position: the loader goes and the chosen place stays as it
    // was.
    const position = await this.deviceService.theLocation().catch(() => undefined);
    if (!position || this.destroyRef.destroyed) return this.hideLoader();
    this.endSearch();
    this.chosen.takePosition(position);
    this.map()?.panTo(position);
    // The loader outlasts the pan by a fixed 3000 ms and is not awaited, so the altitude is read
    // in the meantime.
    this.timers.after(SETTLING_TIME, () => this.hideLoader());
    // The altitude comes from a second call, after the place has been taken, so a slow or failed
    // answer costs only the altitude. A value of 0 or none is not written.
    const altitude = (await this.deviceService.getLocation().catch(() => undefined))?.altitude;
    if (altitude) this.chosen.change({ altitude });
  }

  /**
   * Answers whether the position may be read now. On Android it depends on the location switch, on
   * iOS on the app's permission. Where it answers false after opening the settings, the user has
   * to ask for the position again.
   */
  private async mayLocate(): Promise<boolean> {
    if (this.phone.isAndroid) {
      const isOn = await this.deviceService.isLocationEnabled();
      if (!isOn) this.deviceService.toLocationSetting();
      return isOn;
    }
    // A browser asks for itself.
    if (!this.phone.isIos) return true;
    // A failed check is logged instead of thrown, so getLocation does not reject because of it.
    const allowed = await this.deviceService
      .checkIOSAuthorization('location')
      .catch((error) => this.logger.warn(String(error)));
    // Only an outright refusal leads to the dialog. Its right button opens the settings, the left
    // one shows the message again as a toast, and closing it otherwise does nothing.
    if (allowed !== 'refused') return !!allowed;
    const answer = await this.showCustomConfirm({ message: this.text('LOCATION_MSG') });
    if (answer?.button === 'right') this.deviceService.toWifiSetting();
    if (answer?.button === 'left') this.tell('LOCATION_MSG');
    return false;
  }

  // The search

  protected queryBDMap(text: string): void {
    // The search is tied to the city chosen at that moment, so changing the region affects the
    // next query.
    void this.search.queryBDMap(text, this.chosen.place().cityName);
  }

  protected clickMapLocation(found: FoundPlace): void {
    this.endSearch();
    this.chosen.takeFound(found);
    // The map is moved to the place as ChosenPlace holds it, so takeFound has to come first.
    this.map()?.panTo(this.chosen.place());
  }

  /**
   * Every way of settling on a point goes through here, as does the back button, so no old results
   * stay behind in the list.
   */
  private endSearch(): void {
    this.isSearching.set(false);
    this.search.clear();
    void this.keyboard.close();
  }

  // Finishing

  protected async save(): Promise<void> {
    // Once a save has succeeded, further taps while the page is closing send nothing.
    if (this.isSaved) return;
    // A fault is a text key; nothing is sent or handed over while there is one.
    const fault = this.chosen.fault();
    if (fault) return this.tell(fault);
    const [homeId, picked] = [this.homeId(), this.chosen.picked()];
    if (!isPresent(homeId)) await this.callback()?.(picked);
    else if (!(await this.send(homeId, picked))) return;
    this.isSaved = true;
    await this.closePage();
  }

  private async send(homeId: number | string, picked: PickedLocation): Promise<boolean> {
    const { position1, position2, latitude, longitude, districtCode: regionCode } = picked;
    const place = { position1, position2, altitude: 0, latitude, longitude, regionCode };
    const change = this.changes.write(
      {
        // The time stamp is read when the request is made, not when the change is set up, so a
        // stamp that HomeChanges has renewed in between is the one sent.
        send: () => {
          const { updateTime } = this.changes;
          return this.requests.put('ADDRESS_UPDATE', { homeId }, { homeId, ...place, updateTime });
        },
        // Tells from a loaded home whether the change has already arrived. Both address lines and
        // the region code must match; coordinates are not compared.
        isDone: (home) =>
          home.position1 === position1 && home.position2 === position2 && home.regionCode === regionCode,
        stale: IS_STALE,
      },
      { isStamped: true },
    );
    const reply = await this.whileLoading(change);
    // With '203' the matching message is shown and false returned. With no reply at all nothing is
    // shown here and the result is false too, so the page stays open.
    const refusal = reply && REFUSALS[reply.code];
    if (refusal) this.tell(refusal);
    else if (reply?.code === STALE) this.commonService.showToast(reply.message);
    return reply?.code === '200';
  }

  private tell(key: string): void {
    this.commonService.showToast(this.text(key));
  }
}
