import { Injectable, inject } from '@angular/core';
import { EventBus } from '../../core/event-bus';
import { sameId } from '../../core/ids';
import type { ControlAck, ControlRequest, StatusQuery } from '../../core/records/command';
import type { StatusReply } from '../../core/records/home';
import type { ResponseEnvelope } from '../../core/records/session';
import { StaticVariable } from '../../core/static-variable';
import { Timers } from '../../core/timers';
import { HttpService } from '../requests/http.service';
import { type AnyUrlKey, UrlService } from '../requests/url.service';
import { Session } from '../session/session';
import {
  type Order,
  type Orders,
  REACTION_TIME,
  ordersAfter,
  ordersOf,
  withAccepted,
  withOrder,
} from './orders';

/** What is known of one device. */
interface Known {
  /** The newest state that has arrived, with its time. */
  state?: object;
  time: number;
  /** How many questions had been asked when it arrived. */
  askedBefore: number;
  orders: Orders;
}

/**
 * The line to the devices: every command goes out and every state comes in through it. Devices take their time, and
 * answers overtake each other. So nobody is handed an older state than the newest that has arrived, and a command that
 * the service has accepted stands over what its device reported before.
 */
@Injectable({ providedIn: 'root' })
export class DeviceLine {
  private readonly httpService = inject(HttpService);
  private readonly urlService = inject(UrlService);
  private readonly events = inject(EventBus);
  private readonly session = inject(Session);
  private readonly timers = new Timers();

  private isSameSession = this.session.mark();
  private readonly devices = new Map<string, Known>();
  private questions = 0;

  /** `orders` is what the command asks of which device, where its body does not say so. */
  async command(
    address: string | undefined,
    body: object,
    orders: Order[] = ordersOf(body as ControlRequest),
  ): Promise<ResponseEnvelope<ControlAck[]>> {
    if (StaticVariable.isShowModel) return this.httpService.httpPost<ControlAck[]>(address, body);
    this.forgetFormerSession();
    const { isSameSession } = this;
    for (const order of orders) {
      const known = this.known(order.device);
      this.devices.set(order.device, { ...known, orders: withOrder(known.orders, order) });
    }
    const reply = await this.httpService.httpPost<ControlAck[]>(address, body).catch((error) => {
      // It may be the answer that was lost, and not the command.
      if (isSameSession()) this.giveTime(orders);
      throw error;
    });
    if (!isSameSession()) return reply;
    if (reply.code === '200') {
      for (const order of orders) {
        order.isAccepted = true;
        order.vxiotToken = reply.data?.find?.(({ tiroCode }) => tiroCode === order.tiroCode)?.vxiotToken;
      }
      this.giveTime(orders);
      this.tell(orders);
    } else {
      this.drop(orders);
    }
    return reply;
  }

  /** A gateway has not carried out its share of an accepted command. */
  hasFailed({ vxiotToken }: ControlAck): void {
    const orders = [...this.devices.values()].flatMap((known) => Object.values(known.orders).flat());
    const failed = new Set(orders.filter((order): order is Order => sameId(order?.vxiotToken, vxiotToken)));
    this.drop([...failed]);
    this.tell([...failed]);
  }

  async states(
    homeId: number | string,
    query: Partial<StatusQuery>,
    key: AnyUrlKey = 'IUS_STATUS',
  ): Promise<ResponseEnvelope<StatusReply | null>> {
    this.forgetFormerSession();
    const { isSameSession } = this;
    const question = ++this.questions;
    const address = this.urlService.getUrl(key, { homeId });
    const reply = await this.httpService.httpPost<StatusReply | null>(address, query);
    if (StaticVariable.isShowModel || !isSameSession() || !reply.data) return reply;
    const hear = <S extends object>(device: string, time: number, state: S) =>
      this.hear(String(device).toUpperCase(), time, state, question);
    const { statusList, plcStatusList, boxStatusList } = reply.data;
    const data: StatusReply = {
      statusList: statusList?.map((group) => ({
        ...group,
        values: group.values?.map((state) => hear(state.iuId, state.roundTime, state)),
      })),
      plcStatusList: plcStatusList?.map((state) => hear(state.plcCode, state.timestamp, state)),
      boxStatusList: boxStatusList?.map((state) => hear(state.boxCode, state.timestamp, state)),
    };
    return { ...reply, data };
  }

  private hear<S extends object>(device: string, time: number, state: S, question: number): S {
    const known = this.known(device);
    const isOvertaken = time < known.time && question <= known.askedBefore;
    if (isOvertaken) return withAccepted(known.state as S, known.orders);
    const orders = ordersAfter(known.orders, known.state ?? {}, state);
    this.devices.set(device, { state, time, askedBefore: this.questions, orders });
    return withAccepted(state, orders);
  }

  /** Once the devices have had their time, whoever shows one of them looks what has become of it. */
  private giveTime(orders: readonly Order[]): void {
    const until = Date.now() + REACTION_TIME;
    for (const order of orders) order.until = until;
    const { isSameSession } = this;
    this.timers.after(REACTION_TIME, () => {
      const devices = orders.map(({ device }) => device).filter((device) => !this.isAwaited(device));
      if (isSameSession() && devices.length) this.events.publish('devicesSettled', devices);
    });
  }

  private isAwaited(device: string): boolean {
    return Object.values(this.known(device).orders).some((list) =>
      list?.some(({ until }) => Date.now() < until && until < Infinity),
    );
  }

  private drop(orders: readonly Order[]): void {
    for (const order of orders) order.until = 0;
  }

  /** Pages that show the devices hear at once what holds now of what was ordered. */
  private tell(orders: readonly Order[]): void {
    // A spoken command names its device once for each setting.
    const changes = [...new Set(orders.map(({ device }) => device))].map((device) => {
      const known = this.known(device);
      const isOrdered = (field: string) => orders.some((one) => one.device === device && field in one.state);
      const now = Object.entries(withAccepted(known.state ?? {}, known.orders));
      return { device, state: Object.fromEntries(now.filter(([field]) => isOrdered(field))) };
    });
    if (changes.length) this.events.publish('devicesChanged', changes);
  }

  private known(device: string): Known {
    return this.devices.get(device) ?? { time: 0, askedBefore: 0, orders: {} };
  }

  private forgetFormerSession(): void {
    if (this.isSameSession()) return;
    this.isSameSession = this.session.mark();
    this.devices.clear();
  }
}
