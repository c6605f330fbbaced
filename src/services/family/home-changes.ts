import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { EventBus } from '../../core/event-bus';
import { sameId } from '../../core/ids';
import type { HomeDetail } from '../../core/records/home';
import type { ResponseEnvelope } from '../../core/records/session';
import { SureWrites, type Write } from '../requests/sure-writes';
import { Session } from '../session/session';
import { HomeRequests } from './home-requests';

/** What others need to know of a change. */
interface News {
  name?: string;
  /** The text for a change that turns out to be done, where the service has not said it. */
  done?: string;
  /** It was sent with the user's stamp, and the reply holds the next one. */
  isStamped?: boolean;
}

/** Changes a home for the page that provides it, and tells the others, also when that page has closed meanwhile. */
@Injectable()
export class HomeChanges {
  private readonly requests = inject(HomeRequests);
  private readonly translate = inject(TranslateService);
  private readonly events = inject(EventBus);
  private readonly userId = inject(Session).user?.userId;
  private readonly writes = new SureWrites<HomeDetail>({
    read: () => this.requests.changedHome(this.homeId),
    take: (home) => {
      this.takeStamp(home);
      this.show?.(home);
    },
  });

  homeId: number | string = '';
  /** The stamp that changes are sent with: that of the user's own entry among the members, not the home's. */
  updateTime?: number;
  /** Takes over the home where it had to be read again. */
  show?: (home: HomeDetail) => void;
  /** Marks the changes made here. */
  readonly sign = Symbol();

  /** What turns out to be done is answered like what the service has taken, in the app's own words. */
  async write(
    write: Write<unknown, HomeDetail>,
    { name, isStamped, done = '处理成功' }: News = {},
  ): Promise<ResponseEnvelope | undefined> {
    const { isDone, reply } = await this.writes.write(write);
    if (!isDone) return reply;
    const wasTaken = reply?.code === '200';
    const stamp =
      isStamped && wasTaken ? (reply.data as { updateTime?: number } | null)?.updateTime : undefined;
    this.updateTime = stamp ?? this.updateTime;
    const { homeId, updateTime, sign: by } = this;
    this.events.publish('changed', { kind: 'home', id: homeId, homeId, name, updateTime, by });
    return wasTaken ? reply : { code: '200', message: this.translate.instant(done), data: null };
  }

  takeStamp({ userList }: HomeDetail): void {
    const own = userList?.find(({ userId }) => sameId(userId, this.userId));
    this.updateTime = own?.updateTime ?? this.updateTime;
  }
}
