import { DestroyRef, Injectable, computed, inject, linkedSignal, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { sameId } from '../../../core/ids';
import { Dialogs } from '../../../core/overlays/dialogs';
import { Loader } from '../../../core/overlays/loader';
import type { HomeDetail, MemberRecord } from '../../../core/records/home';
import { StaticVariable } from '../../../core/static-variable';
import { LogFile } from '../../../platform/log-file';
import { CommonService } from '../../common.service';
import { Session } from '../../session/session';
import { HomeRequests } from '../home-requests';

/** Administers every home of the demonstration. */
const DEMONSTRATION_USER = 100011;

/** The home whose details show: the one state of all the sections of its page. */
@Injectable()
export class ShownHome {
  private readonly requests = inject(HomeRequests);
  private readonly dialogs = inject(Dialogs);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly log = inject(LogFile);
  private readonly destroyRef = inject(DestroyRef);
  private readonly loader = new Loader();
  private isInFront = false;

  readonly userId = StaticVariable.isShowModel ? DEMONSTRATION_USER : inject(Session).user?.userId;
  homeId: number | string = '';
  /** Its row in the list of homes. */
  homeIndex?: number;
  /** The stamp that changes are sent with: that of the user's own entry among the members, not the home's. */
  updateTime?: number;

  readonly homeDetail = signal<HomeDetail | undefined>(undefined);
  /** False after a load without a reply. */
  readonly hasHome = signal(true);
  readonly members = signal<readonly MemberRecord[]>([]);
  /** The pictures that have arrived, by user id. They stay over a reload, so that none blinks. */
  readonly avatars = signal<Partial<Record<number, string>>>({});
  readonly homeName = computed(() => this.homeDetail()?.homeName ?? '');
  /** What stands in the name field. A reload leaves it alone once the user has changed it. */
  readonly typedName = linkedSignal<string, string>({
    source: this.homeName,
    computation: (name, before) => (before && before.value !== before.source ? before.value : name),
  });
  readonly serviceFlg = signal<string | undefined>(undefined);
  readonly isAdmin = computed(() => sameId(this.homeDetail()?.adminId, this.userId));
  readonly deviceList = computed(() => this.homeDetail()?.deviceList ?? []);

  enter(): void {
    this.isInFront = true;
    this.hasHome.set(true);
  }

  leave(): void {
    this.isInFront = false;
    this.loader.hide();
  }

  async getData(): Promise<void> {
    const reply = await this.covered(this.requests.homeInfo(this.homeId, this.homeIndex), 'showReading');
    if (this.destroyRef.destroyed) return;
    this.hasHome.set(!!reply);
    if (!reply) return this.say('COMMON.HTTP_ERROR');
    this.log.write(`Home ${this.homeId}: ${reply.code} ${reply.message}`);
    this.requests.tell(reply, ['400', '500', '201', '202', '204']);
    if (reply.code === '200' && reply.data?.homeDetail) this.take(reply.data.homeDetail);
  }

  /** Covers the page until something has ended. The indicator would also cover a page that lies over this one. */
  covered<T>(work: Promise<T>, show: 'show' | 'showReading' = 'show'): Promise<T> {
    if (this.isInFront) this.loader[show]();
    return work.finally(() => this.loader.hide());
  }

  /** Takes the key of a text, or one that is the same in both languages. */
  say(key: string): void {
    this.commonService.showToast(this.translate.instant(key));
  }

  confirm(key: string, end = ''): Promise<boolean> {
    return this.dialogs.confirm(this.translate.instant(key) + end, {}, this.destroyRef);
  }

  /** Whoever is not the administrator is told so. */
  mayAdminister(refusal = '非管理员无法操作'): boolean {
    if (!this.isAdmin()) this.say(refusal);
    return this.isAdmin();
  }

  private take(home: HomeDetail): void {
    this.homeDetail.set(home);
    this.serviceFlg.set(home.activeServiceFlg);
    const members = home.userList ?? [];
    if (!members.length) return;
    this.members.set(members);
    if (StaticVariable.isShowModel) return;
    this.updateTime =
      members.find(({ userId }) => sameId(userId, this.userId))?.updateTime ?? this.updateTime;
    this.requests.avatars(members, (userId, avatar) =>
      this.avatars.update((all) => ({ ...all, [userId]: avatar })),
    );
  }
}
