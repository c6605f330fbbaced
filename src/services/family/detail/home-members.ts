/*
 * Opens the add and remove-admin pages for the shown home and deletes a member in place. Member
 * list, home id and dialogs come from ShownHome. A deletion goes through HomeChanges, which also
 * announces it, and ends with a reload, so that the page shows the list as the service has it.
 */
import { Injectable, inject } from '@angular/core';
import { isPresent, sameId } from '../../../core/ids';
import { PageStack } from '../../../core/navigation/page-stack';
import type { MemberRecord } from '../../../core/records/home';
import { HomeChanges } from '../home-changes';
import { HomeRequests } from '../home-requests';
import { ShownHome } from './shown-home';

const MOST_MEMBERS = 16;
/** With this refusal the user was no member any more. */
const IS_GONE = ['201'];

/** What the administrator does about the members of the home that shows. */
@Injectable()
export class HomeMembers {
  private readonly home = inject(ShownHome);
  private readonly requests = inject(HomeRequests);
  private readonly changes = inject(HomeChanges);
  private readonly pages = inject(PageStack);

  toMemberAdd(): void {
    // With 16 members the page stays shut and a text says why; with 15 it still opens for the last
    // place.
    if (this.home.members().length >= MOST_MEMBERS) return this.home.say('ADD_MEMBER.MSG_204');
    void this.pages.push('MemberAddPage', { homeId: this.home.homeId, familyName: this.home.homeName() });
  }

  removeAdmin(): void {
    const { homeId, homeIndex: index } = this.home;
    const { updateTime } = this.changes;
    void this.pages.push('RemoveAdminPage', { updateTime, homeId, index });
  }

  async memberDelete({ userId: deleteUserId }: MemberRecord): Promise<void> {
    if (!isPresent(deleteUserId)) return this.home.say('FAMILY_DETAIL.NO_CHECK');
    if (!(await this.home.confirm('FAMILY_DETAIL.MSG_6'))) return;
    const { homeId } = this.home;
    const reply = await this.changes.write({
      send: () => this.requests.delete('MEMBER_DELETE', { homeId, deleteUserId }),
      isDone: ({ userList }) => !userList?.some(({ userId }) => sameId(userId, deleteUserId)),
      stale: IS_GONE,
    });
    // A deletion that only the home read afterwards proves also comes back as '200', so a lost
    // answer can still end in success. Other refusals show just for the listed codes.
    if (reply?.code !== '200') return this.requests.tell(reply, ['230', '400', '500', '201', '203']);
    this.home.say('FAMILY_DETAIL.DELETE_SUCCESS');
    await this.home.getData();
  }
}
