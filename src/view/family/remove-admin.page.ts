/*
 * Loads a home's members, lets one be picked and asks the service to make that member the
 * administrator. Two ids carry the state: adminImg keeps the administrator as loaded, adminId
 * follows the user's choice, and comparing them tells whether there is anything to send. Loading
 * sets both to the same id; picking moves only adminId.
 */
import { ChangeDetectionStrategy, Component, type OnInit, inject, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BaseComponent } from '../../core/base-component';
import { sameId } from '../../core/ids';
import { Questions } from '../../core/questions';
import type { MemberRecord } from '../../core/records/home';
import { HomeChanges } from '../../services/family/home-changes';
import { HomeRequests } from '../../services/family/home-requests';
import { LiveListComponent } from '../../ui/lists/live-list.component';
import { NotLoadedComponent } from '../../ui/nothing/not-loaded.component';
import { PageHeaderComponent } from '../../ui/page-header/page-header.component';
import { PictureComponent } from '../../core/picture/picture.component';
import { MemberPictureComponent } from './member-picture.component';

const REFUSED = ['400', '500', '201', '202'];

/** The administrator of a home makes another member its administrator. */
@Component({
  selector: 'page-remove-admin',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    LiveListComponent,
    MemberPictureComponent,
    NotLoadedComponent,
    PageHeaderComponent,
    PictureComponent,
    TranslatePipe,
  ],
  providers: [HomeChanges, HomeRequests],
  templateUrl: './remove-admin.page.html',
  styleUrl: './remove-admin.page.scss',
})
export class RemoveAdminPage extends BaseComponent implements OnInit {
  readonly homeId = input<number | string>();
  /** The home's row in the list of homes. */
  readonly index = input<number>();
  /** A handover is sent without it. */
  readonly updateTime = input<number>();

  private readonly requests = inject(HomeRequests);
  private readonly changes = inject(HomeChanges);
  /**
   * Numbers the loads, so that a refresh can outdate the one before it.
   */
  private readonly questions = new Questions();

  protected readonly list = signal<readonly MemberRecord[]>([]);
  protected readonly hasFailed = signal(false);
  /** The administrator as loaded, and the member who shall be it. */
  protected readonly adminImg = signal<number | undefined>(undefined);
  protected readonly adminId = signal<number | undefined>(undefined);
  protected readonly sameId = sameId;

  /**
   * The home id goes to HomeChanges first, because removeAdmin later reads it from there.
   */
  ngOnInit(): void {
    this.changes.homeId = this.homeId() ?? '';
    void this.getMemberList();
  }

  /**
   * An arrow property keeps its this when it is handed over as a function. The list is emptied
   * first, so old rows do not stand while the new ones load.
   */
  protected readonly doRefresh = (): Promise<void> => {
    this.list.set([]);
    return this.getMemberList();
  };

  private async getMemberList(): Promise<void> {
    const isNewest = this.questions.ask();
    const reply = await this.whileReading(this.requests.homeInfo(this.homeId(), this.index()));
    // If a refresh starts during a first load, the first reply is dropped when it comes late and
    // cannot overwrite the newer list.
    if (this.destroyRef.destroyed || (reply && !isNewest())) return;
    this.requests.tell(reply, REFUSED);
    // A '200' without a homeDetail counts as a failure, just like a refusal or no reply.
    const home = reply?.code === '200' ? reply.data?.homeDetail : undefined;
    this.hasFailed.set(!home);
    if (!home) return;
    this.adminId.set(home.adminId);
    this.adminImg.set(home.adminId);
    this.list.set(home.userList ?? []);
    // Pictures come one by one after the rows are shown. A picture for user 7 replaces only that
    // row with a copy; the others stay the same objects, and an id no longer in the list changes
    // nothing.
    this.requests.avatars(this.list(), (userId, avatar) =>
      this.list.update((members) => members.map((one) => (one.userId === userId ? { ...one, avatar } : one))),
    );
  }

  protected userRemove(userId: number): void {
    this.adminId.set(userId);
  }

  protected async removeAdmin(): Promise<void> {
    const adminId = this.adminId();
    // With administrator 7 loaded and 7 still chosen, or with nothing loaded, the page just closes
    // and no request is sent.
    if (adminId === undefined || sameId(adminId, this.adminImg())) return this.closePage();
    const { homeId } = this.changes;
    const reply = await this.changes.write({
      send: () => this.requests.put('ADMIN_REMOVE', { homeId }, { adminId: Number(adminId) }),
      // The handover counts as done when a loaded home already names the chosen member as
      // administrator.
      isDone: (home) => sameId(home.adminId, adminId),
    });
    this.requests.tell(reply, ['200', ...REFUSED]);
    // After any other answer the page stays open with the choice kept, so the user can try again.
    if (reply?.code === '200') await this.closePage();
  }
}
