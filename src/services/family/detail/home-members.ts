import { Injectable, inject } from '@angular/core';
import { isPresent } from '../../../core/ids';
import { PageStack } from '../../../core/navigation/page-stack';
import type { MemberRecord } from '../../../core/records/home';
import { HomeRequests } from '../home-requests';
import { ShownHome } from './shown-home';

const MOST_MEMBERS = 16;

/** What the administrator does about the members of the home that shows. */
@Injectable()
export class HomeMembers {
  private readonly home = inject(ShownHome);
  private readonly requests = inject(HomeRequests);
  private readonly pages = inject(PageStack);

  toMemberAdd(): void {
    if (this.home.members().length >= MOST_MEMBERS) return this.home.say('ADD_MEMBER.MSG_204');
    void this.pages.push('MemberAddPage', { homeId: this.home.homeId, familyName: this.home.homeName() });
  }

  removeAdmin(): void {
    const { updateTime, homeId, homeIndex: index } = this.home;
    void this.pages.push('RemoveAdminPage', { updateTime, homeId, index });
  }

  async memberDelete({ userId: deleteUserId }: MemberRecord): Promise<void> {
    if (!isPresent(deleteUserId)) return this.home.say('FAMILY_DETAIL.NO_CHECK');
    if (!(await this.home.confirm('FAMILY_DETAIL.MSG_6'))) return;
    const reply = await this.requests.delete('MEMBER_DELETE', { homeId: this.home.homeId, deleteUserId });
    if (reply?.code !== '200') return this.requests.tell(reply, ['230', '400', '500', '201', '203']);
    this.home.say('FAMILY_DETAIL.DELETE_SUCCESS');
    await this.home.getData();
  }
}
