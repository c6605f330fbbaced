/*
 * Saves the typed name, leads to the address page and switches the after-sales service for the
 * shown home. Name and switch are written through HomeChanges, and the local signals follow only
 * after a '200', so a refused change leaves the page as it was. Address and switch first pass the
 * administrator check, while the name is checked for its form alone.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { isPresent, sameId } from '../../../core/ids';
import { PageStack } from '../../../core/navigation/page-stack';
import { Dialogs } from '../../../core/overlays/dialogs';
import { LocationGate } from '../../device/location-gate';
import { AFTER_SALES, SERVICE_OFF, SERVICE_ON } from '../after-sales';
import { homeNameFault } from '../home-form';
import { HomeChanges } from '../home-changes';
import { HomeList } from '../home-list';
import { HomeRequests } from '../home-requests';
import { ShownHome } from './shown-home';

/** Changes the name and the place of the home that shows, and whether the after-sales service calls by itself. */
@Injectable()
export class HomeSettings {
  private readonly home = inject(ShownHome);
  private readonly requests = inject(HomeRequests);
  private readonly changes = inject(HomeChanges);
  private readonly homeList = inject(HomeList);
  private readonly locationGate = inject(LocationGate);
  private readonly pages = inject(PageStack);
  private readonly dialogs = inject(Dialogs);
  private readonly destroyRef = inject(DestroyRef);
  /** A second request would carry a stamp that the first has made stale. */
  private isSaving = false;

  /** Whether the home has the typed name now. */
  async updateFamilyName(): Promise<boolean> {
    // Id and name are fixed before the wait, because the user may type on while the request runs.
    const { homeId } = this.home;
    const homeName = this.home.typedName();
    // Without a loaded home there is nothing to compare with or send, so only an empty field
    // counts as settled.
    if (!this.home.homeDetail()) return !homeName;
    if (homeName === this.home.homeName()) return true;
    const fault = homeNameFault(homeName, 'FAMILY_DETAIL');
    if (fault) this.home.say(fault);
    if (fault || this.isSaving) return false;

    this.isSaving = true;
    const reply = await this.changes.write(
      {
        send: () => {
          // Read at the moment of sending, because a reload or another change can replace the
          // stamp.
          const { updateTime } = this.changes;
          return this.requests.put('FAMILY_NAME_UPDATE', { homeId }, { updateTime, homeName });
        },
        isDone: (home) => home.homeName === homeName,
      },
      { name: homeName, isStamped: true, done: 'COMMON.SAVE_SUCCESS' },
    );
    this.isSaving = false;
    this.requests.tell(reply);
    if (reply?.code !== '200') return false;
    // Makes the typed name the known one. With 'B' typed over 'A', source and field both become
    // 'B', so a later reload that brings 'C' may fill the field again.
    this.home.homeDetail.update((home) => home && { ...home, homeName });
    this.homeList.rememberName(homeId, homeName);
    return true;
  }

  async toAddress(): Promise<void> {
    if (!this.home.mayAdminister('FAMILY_DETAIL.MSG_1')) return;
    if ((await this.locationGate.pass('toMap', this.destroyRef)) !== 'open') return;
    // Taken after the gate has opened, so that a reload during that wait is passed on too.
    const { position1, position2, positionLat: lat, positionLng: lng, regionCode } = this.home.homeDetail()!;
    const { homeId } = this.home;
    const { updateTime } = this.changes;
    await this.pages.push('AddressUpdatePage', {
      position1,
      position2,
      lat,
      lng,
      regionCode,
      updateTime,
      homeId,
    });
  }

  async activeService(): Promise<void> {
    const { homeId } = this.home;
    if (!this.home.mayAdminister() || !isPresent(homeId)) return;
    const isOn = this.home.serviceFlg() === SERVICE_ON;
    // Only switching on needs consent; switching off goes straight to the request. A flag that is
    // not yet known counts as off and therefore asks.
    if (!isOn && (await this.dialogs.ask(AFTER_SALES, this.destroyRef))?.button !== 'right') return;
    const activeServiceFlg = isOn ? SERVICE_OFF : SERVICE_ON;
    const reply = await this.changes.write({
      send: () => this.requests.put('HOME_SERVICE', { homeId }, { activeServiceFlg }),
      isDone: (home) => sameId(home.activeServiceFlg, activeServiceFlg),
    });
    if (reply?.code !== '200') return;
    this.home.serviceFlg.set(activeServiceFlg);
    if (isOn) this.home.say('处理成功');
    else this.requests.tell(reply);
  }
}
