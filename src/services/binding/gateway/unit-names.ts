/*
 * Guards and performs the step that puts found units into a home under the user's names. `faultOf`
 * gives the first fault to show, or nothing; `save` does not call it, so the caller has to check
 * first. `save` builds one body from the search result and lets `BoundDevices` write it, judging
 * success by what the home then holds. Only after such a success are stored leftovers of these
 * unit ids removed.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import type { IuSearchResult } from '../../../core/records/binding';
import { sameIuId } from '../../../core/ids';
import type { HomeDetail } from '../../../core/records/home';
import { StaticVariable } from '../../../core/static-variable';
import { CurrentHome } from '../../home/current-home';
import { type NameRule, noLongerThan, noSigns } from '../../names';
import { HttpService } from '../../requests/http.service';
import { UrlService } from '../../requests/url.service';
import { StorageService } from '../../storage.service';
import { BoundDevices } from '../bound-devices';
import { LONGEST_NAME, NAME_TOO_LONG } from '../device-name';

/** Checks the names of the units that a search has found, and saves the units under them. */
@Injectable({ providedIn: 'root' })
export class UnitNames {
  private readonly http = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly devices = inject(BoundDevices);
  private readonly storage = inject(StorageService);
  private readonly currentHome = inject(CurrentHome);
  private readonly translate = inject(TranslateService);

  faultOf(names: readonly string[]): string | undefined {
    // Runs one rule over all names before the next rule gets its turn, so a sign in the last name
    // comes before a repetition among the first.
    const broken = (rule: NameRule) => names.map(rule).find((text) => text !== undefined);
    // Finds the last name that also stands further ahead: in A, B, A, B that is the second B.
    const repeated = names.findLast((name, index) => names.indexOf(name) < index);
    return (
      broken(noSigns(this.translate.instant('COMMON.ERROR_EMOJI'))) ??
      repeated?.concat(this.translate.instant('COMMON.NAME_REPEAT')) ??
      broken(noLongerThan(LONGEST_NAME, NAME_TOO_LONG))
    );
  }

  /** With the outcome comes the gateway's stamp, where that had to be read again. */
  async save(homeId: number | string, updateTime: number, result: IuSearchResult, names: readonly string[]) {
    // The home's region, used for every unit. The body itself prefers the phone's region and falls
    // back on this one.
    const regionCode = this.currentHome.read()?.regionCode ?? '';
    // Names are matched to units by position, so `names` must keep the order of `result.iuList`.
    const body = {
      updateTime,
      tiroCode: result.tiroCode || '',
      regionCode: StaticVariable.ctrlLocationObj?.regionCode ?? regionCode,
      period: result.period || 0,
      version: result.version || '',
      versionModbus: result.versionModbus || '',
      versionModbusProtocol: result.versionModbusProtocol || 0,
      systemCount: result.systemCount || 0,
      systemNos: result.systemNos || '',
      ouCount: result.ouCount || 0,
      iuCount: result.iuCount || 0,
      otaFlg: result.otaFlg || '',
      iuList: (result.iuList ?? []).map((unit, index) => ({ ...unit, iuName: names[index], regionCode })),
      ouList: (result.ouList ?? []).map((unit) => ({ ...unit, regionCode })),
    };
    const address = this.urlService.getUrl('ADD_IU', { homeId, tiroCode: body.tiroCode });
    const gatewayIn = (home: HomeDetail | undefined) =>
      home?.deviceList?.find(({ tiroCode }) => tiroCode === body.tiroCode);
    const outcome = await this.devices.write(
      homeId,
      { kind: 'unit' },
      {
        // The stamp of the gateway in the home goes before the caller's, which may have aged since
        // the binding.
        send: (home) =>
          this.http.httpPut(address, { ...body, updateTime: gatewayIn(home)?.updateTime ?? updateTime }),
        // Every unit has to be there under its new name; a unit that still has its old name means
        // that the save has not taken effect.
        isDone: (home) =>
          body.iuList.every(({ iuId, iuName }) =>
            gatewayIn(home)?.iuList?.some((unit) => sameIuId(unit.iuId, iuId) && unit.iuName === iuName),
          ),
      },
    );
    // Units without an id are left out, as they have no key to remove.
    if (outcome.isDone) this.forget(body.iuList.flatMap(({ iuId }) => iuId ?? []));
    // Undefined where the outcome holds no home with this gateway; the caller then keeps its own
    // stamp.
    return { ...outcome, updateTime: gatewayIn(outcome.held)?.updateTime };
  }

  /** What was known about units of these ids may be about others. */
  private forget(iuIds: string[]): void {
    this.storage.remove('iuList');
    for (const iuId of iuIds)
      this.storage.remove(`${iuId}AutoWindControl`, `${iuId.toUpperCase()}AutoWindControl`);
  }
}
