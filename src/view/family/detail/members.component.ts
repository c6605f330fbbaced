/*
 * Shows the members of the shown home as a card, with a way to remove or invite some if the user
 * is its admin. ShownHome supplies the members, the avatars and the admin's id, while clicks go to
 * HomeMembers. No state is kept here, so the card changes only when those signals do.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { sameId } from '../../../core/ids';
import { HomeMembers } from '../../../services/family/detail/home-members';
import { ShownHome } from '../../../services/family/detail/shown-home';
import { PictureComponent } from '../../../core/picture/picture.component';
import { MemberPictureComponent } from '../member-picture.component';

/**
 * An avatar from home.avatars() goes before the one in the member's record. An empty userName
 * counts as missing and gives the translated stand-by name, which the label of the remove button
 * uses too. The admin's own row has no remove button; giving up the role is the button in the
 * head, and that one needs a second member in the home.
 */
@Component({
  selector: 'app-members',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MemberPictureComponent, PictureComponent, TranslatePipe],
  template: `
    <section class="group card">
      <div class="card-head">
        <h2>{{ 'FAMILY_DETAIL.FAMILY_NUM' | translate }}</h2>
        @if (home.isAdmin() && home.members().length > 1) {
          <button type="button" class="text-button" (click)="members.removeAdmin()">
            {{ 'FAMILY_DETAIL.REMOVE_ADMIN' | translate }}
          </button>
        }
      </div>
      <ul>
        @for (member of home.members(); track member.userId) {
          @let name = member.userName || ('FAMILY_DETAIL.FAMILY_NAME' | translate);
          @let administers = sameId(member.userId, home.homeDetail()?.adminId);
          <li>
            <app-member-picture
              [avatar]="home.avatars()[member.userId] ?? member.avatar"
              [isAdmin]="administers"
            />
            <span class="name">{{ name }}</span>
            @if (home.isAdmin() && !administers) {
              <button
                type="button"
                class="remove"
                [attr.aria-label]="'NAMES.DELETE_NAMED' | translate: { name }"
                (click)="members.memberDelete(member)"
              >
                <app-picture name="icon_minus" />
              </button>
            }
          </li>
        }
        @if (home.isAdmin()) {
          <li>
            <button type="button" class="invite" (click)="members.toMemberAdd()">
              <app-picture name="icon_add" />{{ 'FAMILY_DETAIL.ADD_USERS' | translate }}
            </button>
          </li>
        }
      </ul>
    </section>
  `,
  styleUrls: ['./card-head.scss', './members.component.scss'],
})
export class MembersComponent {
  protected readonly home = inject(ShownHome);
  protected readonly members = inject(HomeMembers);
  /**
   * A template reaches only what the class holds, so the imported function is put on it.
   */
  protected readonly sameId = sameId;
}
