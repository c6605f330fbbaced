import { DestroyRef, Injectable, computed, inject, linkedSignal, signal } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { hear } from '../../../core/event-bus';
import { sameId } from '../../../core/ids';
import { Dialogs } from '../../../core/overlays/dialogs';
import { Loader } from '../../../core/overlays/loader';
import { Questions } from '../../../core/questions';
import type { HomeDetail, MemberRecord } from '../../../core/records/home';
import { StaticVariable } from '../../../core/static-variable';
import { Logger } from '../../../platform/logger';
import { CommonService } from '../../common.service';
import { Session } from '../../session/session';
import { HomeChanges } from '../home-changes';
import { HomeRequests } from '../home-requests';

/** Administers every home of the demonstration. */
const DEMONSTRATION_USER = 100011;

/** The home whose details show: the one state of all the sections of its page. */
@Injectable()
export class ShownHome {
  private readonly requests = inject(HomeRequests);
  private readonly changes = inject(HomeChanges);
  private readonly questions = new Questions();
  private readonly dialogs = inject(Dialogs);
  private readonly commonService = inject(CommonService);
  private readonly translate = inject(TranslateService);
  private readonly logger = inject(Logger);
  private readonly destroyRef = inject(DestroyRef);
  private readonly loader = new Loader();
  private isInFront = false;
  /** So many are under way, whose answers a change makes worthless. */
  private loads = 0;

  readonly userId = StaticVariable.isShowModel ? DEMONSTRATION_USER : inject(Session).user?.userId;
  /** Its row in the list of homes. */
  homeIndex?: number;

  readonly homeDetail = signal<HomeDetail | undefined>(undefined);
  /** False after a load without a reply, and for as long as no home has ever come. */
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

  /** Marks the changes made from this page. */
  get sign(): symbol {
    return this.changes.sign;
  }

  get homeId(): number | string {
    return this.changes.homeId;
  }

  constructor() {
    this.changes.show = (home) => {
      this.questions.outdate();
      if (!this.destroyRef.destroyed) this.take(home);
    };
    hear('changed', ({ homeId, kind, updateTime, by }) => {
      if (!sameId(homeId, this.homeId)) return;
      this.questions.outdate();
      if (kind === 'home') this.changes.updateTime = updateTime ?? this.changes.updateTime;
      // Whoever comes back to the page sees it loaded anew in any case.
      const isKnown = by === this.sign && !this.loads;
      if (!isKnown && this.isInFront) void this.getData();
    });
  }

  open(homeId: number | string, homeIndex: number | undefined): void {
    this.changes.homeId = homeId;
    this.homeIndex = homeIndex;
  }

  enter(): void {
    this.isInFront = true;
    this.hasHome.set(true);
  }

  leave(): void {
    this.isInFront = false;
    this.loader.hide();
  }

  async getData(): Promise<void> {
    const isNewest = this.questions.ask();
    const before = this.homeDetail();
    this.loads++;
    const reply = await this.covered(this.requests.homeInfo(this.homeId, this.homeIndex), 'showReading');
    this.loads--;
    if (this.destroyRef.destroyed || (reply && !isNewest())) return;
    if (!reply) {
      // A lost answer says nothing against one that has come meanwhile.
      if (before === this.homeDetail()) this.hasHome.set(false);
      return this.say('COMMON.HTTP_ERROR');
    }
    this.logger.info(`Home ${this.homeId}: ${reply.code} ${reply.message}`);
    this.requests.tell(reply, ['400', '500', '201', '202', '204']);
    if (reply.code === '200' && reply.data?.homeDetail) this.take(reply.data.homeDetail);
    this.hasHome.set(!!this.homeDetail());
  }

  /** Covers the page until something has ended. The indicator would also cover a page that lies over this one. */
  covered<T>(work: Promise<T>, show: 'show' | 'showReading' = 'show'): Promise<T> {
    return work.finally(this.isInFront ? this.loader[show]() : undefined);
  }

  /** Takes the key of a text, or one that is the same in both languages. */
  say(key: string): void {
    this.commonService.showToast(this.translate.instant(key));
  }

  confirm(key: string, end = ''): Promise<boolean> {
    return this.dialogs.confirm(this.translate.instant(key) + end, {}, this.destroyRef);
  }

  /** Whoever is not the administrator is told so, once that is known. */
  mayAdminister(refusal = '非管理员无法操作'): boolean {
    if (this.homeDetail() && !this.isAdmin()) this.say(refusal);
    return this.isAdmin();
  }

  private take(home: HomeDetail): void {
    this.homeDetail.set(home);
    this.serviceFlg.set(home.activeServiceFlg);
    const members = home.userList ?? [];
    if (!members.length) return;
    this.members.set(members);
    if (StaticVariable.isShowModel) return;
    this.changes.takeStamp(home);
    this.requests.avatars(members, (userId, avatar) =>
      this.avatars.update((all) => ({ ...all, [userId]: avatar })),
    );
  }
}
