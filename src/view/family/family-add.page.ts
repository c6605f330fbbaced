/*
 * Creates a home from a typed name and a place, makes it the current one and leads on to the
 * dashboard. The place starts as a default or as the phone's position, and the address page can
 * replace it through a callback. Region text and completeness are derived from that one signal.
 * Finishing checks the entries first, then creates the home, and only then changes the current
 * home.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type OnInit,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import type { PickedLocation } from '../../core/records/place';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../../services/common.service';
import { DeviceService } from '../../services/device/device.service';
import { LocationGate } from '../../services/device/location-gate';
import {
  type HomeForm,
  LONGEST_NAME,
  defaultLocation,
  homeNameFault,
  withGapsFilled,
  withPicked,
} from '../../services/family/home-form';
import { NewHomes } from '../../services/family/new-homes';
import { FormFieldComponent } from '../../ui/form-field/form-field.component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { PictureComponent } from '../../core/picture/picture.component';
import { CurrentHome } from '../../services/home/current-home';
import './pictures';

/** Creates a home from a name and a place. */
@Component({
  selector: 'page-family-add',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldComponent, PageHeaderComponent, PictureComponent, TranslatePipe],
  templateUrl: './family-add.page.html',
  styleUrl: './family-add.page.scss',
})
export class FamilyAddPage extends BaseComponent implements OnInit {
  /** 1: the tabs are still to be opened afterwards. */
  readonly newUser = input<number>();
  /** 1: the phone's position may not be asked for. */
  readonly defaultAddress = input<number>();

  private readonly newHomes = inject(NewHomes);
  private readonly currentHome = inject(CurrentHome);
  private readonly locationGate = inject(LocationGate);
  private readonly deviceService = inject(DeviceService);
  private readonly commonService = inject(CommonService);

  protected readonly longestName = LONGEST_NAME;
  protected readonly homeName = signal('');
  private readonly place = signal<HomeForm>({});
  /**
   * Always three entries in the order province, city, district, with undefined for what is
   * missing; the texts and the check below rely on it.
   */
  private readonly names = computed(() => {
    const { provinceName, cityName, districtName } = this.place();
    return [provinceName, cityName, districtName];
  });
  protected readonly region = computed(() => this.names().filter(Boolean).join(' '));
  /**
   * The name and all three parts are needed. Province and city alone already give a region text
   * but do not count as filled in.
   */
  protected readonly isFilledIn = computed(() => !!this.homeName() && this.names().every(Boolean));
  /** A position that comes late must not take the place of one that the user has picked. */
  private hasPicked = false;
  /**
   * Taken once for the page, so that a second attempt after a failure passes the same value to
   * create.
   */
  private readonly wanted = this.newHomes.want();
  private isCreated = false;

  private get isEnglish(): boolean {
    return this.translate.getCurrentLang() === 'en_US';
  }

  ngOnInit(): void {
    // Decided here and not in the constructor, because the inputs are not set that early.
    if (this.defaultAddress() === 1) this.place.set(defaultLocation(this.isEnglish));
    else void this.locate();
  }

  private async locate(): Promise<void> {
    const position = await this.whileReading(this.deviceService.theLocation());
    // hasPicked is looked at after the wait, since the user may have picked a place in the
    // meantime.
    if (position && !this.hasPicked) this.place.set(position);
  }

  protected async toAddress(): Promise<void> {
    if ((await this.locationGate.pass('toMap', this.destroyRef)) === 'closed') return;
    const { lat, lng, position2 } = this.place();
    // A missing part becomes the word null, so the others keep their position: province A and city
    // B give "A B null".
    const position1 = this.names()
      .map((name) => name ?? 'null')
      .join(' ');
    await this.pages.push('AddressUpdatePage', {
      lat,
      lng,
      position1,
      position2,
      callback: this.chooseCallback,
    });
  }

  /**
   * An arrow function, so that this is still the page when the address page calls it. Without a
   * picked place nothing changes, and a late position may still be taken.
   */
  private readonly chooseCallback = async (picked?: PickedLocation): Promise<void> => {
    if (!picked) return;
    this.hasPicked = true;
    this.place.update((place) => withPicked(place, picked));
  };

  protected async finish(): Promise<void> {
    if (this.isCreated) return;
    if (!this.isFilledIn()) return this.tell('FAMILY_ADD.ALL_FAMILY_MSG');
    if (StaticVariable.isShowModel) {
      if (this.place().lng === undefined) this.tell('FAMILY_ADD.MSG_1');
      this.place.update((place) => withGapsFilled(place, this.isEnglish));
    }
    const fault = homeNameFault(this.homeName(), 'FAMILY_ADD');
    if (fault) return this.tell(fault);

    // Two calls may be waiting here together; the first to return with an id sets isCreated, and
    // the other then stops. After an undefined id the flag stays false, so the user can try again.
    const homeId = await this.whileLoading(this.newHomes.create(this.homeName(), this.place(), this.wanted));
    // Whoever has gone back meanwhile is looking at another home, which stays the current one.
    if (homeId === undefined || this.isCreated || this.destroyRef.destroyed) return;
    // Set before the way to the dashboard, so that another tap during it ends at the first line of
    // finish.
    this.isCreated = true;
    this.currentHome.choose(homeId);
    await this.newHomes.toDashboard(this.pages, this.newUser());
  }

  private tell(key: string): void {
    this.commonService.showToast(this.text(key));
  }
}
