/*
 * Shows the home behind an invitation with its admin's picture, and joins it on request. The
 * inputs describe the home, and the homes in storage decide under which name it is joined. After a
 * successful join the new home becomes current, and the dashboard follows a short delay later. The
 * loader stays up from the tap until then.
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
import { BaseComponent } from '../../../core/base-component';
import { sameId } from '../../../core/ids';
import { HomeRequests } from '../../../services/family/home-requests';
import { nameRepeat } from '../../../services/family/invitation';
import { NewHomes } from '../../../services/family/new-homes';
import { CurrentHome } from '../../../services/home/current-home';
import { StorageService } from '../../../services/storage.service';
import { PageHeaderComponent } from '../../../ui/page-header/page-header.component';
import { MemberPictureComponent } from '../member-picture.component';

/**
 * The loader stays for this time after the reply, and then goes in the same step that sets the
 * picture.
 */
const PICTURE_DELAY = 500;
const LEAVING_DELAY = 300;

/** Shows the home that a code invites to, and joins it. */
@Component({
  selector: 'page-family-join',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MemberPictureComponent, PageHeaderComponent, TranslatePipe],
  providers: [HomeRequests],
  templateUrl: './family-join.page.html',
  styleUrl: './family-join.page.scss',
  host: { class: 'cooling' },
})
export class FamilyJoinPage extends BaseComponent implements OnInit {
  readonly homeId = input.required<number>();
  readonly homeName = input('');
  readonly token = input('');
  readonly iuCount = input('');
  readonly userCount = input('');
  readonly adminId = input('');
  readonly brand = input('');
  /** 1: the tabs are still to be opened afterwards. */
  readonly newUser = input<number>();

  private readonly newHomes = inject(NewHomes);
  private readonly currentHome = inject(CurrentHome);
  private readonly requests = inject(HomeRequests);
  private readonly storage = inject(StorageService);

  /**
   * Read once when the page is made. Without a stored list it is empty, so no name counts as
   * taken.
   */
  private readonly ownHomes = this.storage.get('homeList') ?? [];
  /** A home that the user has already keeps its name. */
  protected readonly joinedName = computed(
    () =>
      this.ownHomes.find(({ homeId }) => sameId(homeId, this.homeId()))?.homeName ??
      nameRepeat(
        this.homeName(),
        this.ownHomes.map(({ homeName }) => homeName),
      ),
  );
  protected readonly avatar = signal<string | undefined>(undefined);
  private isJoining = false;

  ngOnInit(): void {
    void this.getAvatar();
  }

  private async getAvatar(): Promise<void> {
    this.showReading();
    const reply = await this.requests.get<{ avatar?: string }>('AVATAR', { userId: Number(this.adminId()) });
    // Without a good reply the page stays usable: the loader goes, the avatar remains undefined
    // and no message is shown from here.
    if (reply?.code !== '200') return this.hideLoader();
    this.timers.after(PICTURE_DELAY, () => {
      this.avatar.set(reply.data?.avatar);
      this.hideLoader();
    });
  }

  protected async familyJoin(): Promise<void> {
    if (this.isJoining) return;
    this.showLoader();
    // Set before the first await, so that a second tap cannot send another request while this one
    // is running.
    this.isJoining = true;
    const invitation = { token: this.token(), homeName: this.joinedName(), brand: this.brand() };
    // The flag takes over the result. True keeps the button blocked through the delay before
    // leaving; false allows another attempt.
    this.isJoining = await this.newHomes.join(this.homeId(), invitation);
    // Whoever has gone back meanwhile is looking at another home, which stays the current one.
    if (!this.isJoining || this.destroyRef.destroyed) return this.hideLoader();
    // Removed before the new home is chosen, so that the home does not start out with the list
    // stored until then.
    this.storage.remove('iuList');
    this.currentHome.choose(this.homeId());
    // The loader is hidden only here, so it covers the delay as well.
    this.timers.after(LEAVING_DELAY, () => {
      this.hideLoader();
      void this.newHomes.toDashboard(this.pages, this.newUser());
    });
  }
}
