import { Injectable, type Signal, computed, linkedSignal, signal, untracked } from '@angular/core';
import { sameId } from '../../core/ids';
import type { GatewayRecord, HomeDetail, RoomRecord } from '../../core/records/home';
import type { HomeListItem } from '../../core/records/session';
import {
  type BoxCard,
  type DeviceCard,
  type IuCard,
  KINDS,
  type Kind,
  type PlcCard,
  type SbrCard,
} from '../home/device-card';
import { HomeIndex } from '../home/home-index';
import { cardList } from './card-list';
import type { StripScene } from './scene-strip';

/** What is known of the current home. */
export enum HomeFlag {
  /** The user has none. */
  NO_HOME = 0,
  /** There are devices. */
  FURNISHED = 1,
  /** Nothing is bound. */
  BARE = 3,
  /** There are gateways, but nothing behind them. */
  GATEWAYS_ONLY = 4,
  /** It is on its way. */
  COMING = 5,
}

/** The two ways to look at the devices. */
export const BY_KIND = 0;
export const BY_ROOM = 1;
export type View = typeof BY_KIND | typeof BY_ROOM;

export interface Weather {
  code: string;
  temperature: string;
  humidity: string;
  /** "2026-07-18 14:30" */
  time: string;
  /** The air-quality index. */
  air: string;
  /** "- -" when the service has none. */
  pm25: string;
}

/** Where the home is. Cities of their own are named by their district only. */
export interface Place {
  province?: string;
  city?: string;
  area?: string;
  isMunicipality?: boolean;
}

/** One page of the card area. The first holds every card of the home and has no name of its own. */
export interface Slide {
  key: 'all' | Kind | number;
  name: string;
  /** The list stays the same while only the states of its devices change. */
  cards: readonly Signal<DeviceCard>[];
  /** A room or a home without devices says so. */
  isEmpty: boolean;
}

const NAMELESS_ROOM = '房间名称';

/** What the dashboard shows: the homes, the current one, and the state of everything in it. */
@Injectable()
export class HomeStore {
  /** The sign of this visit to the dashboard, for as long as it shows. */
  readonly visit = signal<symbol | undefined>(undefined);
  /** Somebody looks at the dashboard: nothing lies over it, and its tab is open. */
  readonly isShown = computed(() => !!this.visit());
  /** Nothing before the first answer. */
  readonly flag = signal<HomeFlag | undefined>(undefined);
  readonly userId = signal<number | undefined>(undefined);
  readonly homeList = signal<readonly HomeListItem[]>([]);
  readonly homeDetail = signal<HomeDetail | undefined>(undefined);
  private readonly awaitedId = signal<number | string>('');
  /** A home is named as soon as it is listed, though the rest of it is still on its way. */
  readonly homeName = computed(() => {
    const isAwaited = ({ homeId }: HomeListItem) => sameId(homeId, this.awaitedId());
    const home = this.flag() === HomeFlag.COMING ? this.homeList().find(isAwaited) : this.homeDetail();
    return home?.homeName ?? '';
  });
  /** Finds the current home's devices by their codes. */
  readonly devices = computed(() => new HomeIndex(this.homeDetail() ?? {}));
  readonly isAdmin = computed(() => sameId(this.homeDetail()?.adminId, this.userId()));

  readonly place = signal<Place>({});
  readonly weather = signal<Weather | undefined>(undefined);
  /** An outdoor unit still has the battery that should be taken out. */
  readonly batteryStatus = signal(false);
  /** The scenes above the cards, four at most besides recommended ones. */
  readonly sceneStrip = signal<readonly StripScene[]>([]);

  readonly deviceList = signal<readonly GatewayRecord[]>([]);
  readonly iuList = cardList<IuCard>();
  readonly plcList = cardList<PlcCard>();
  readonly sbrList = cardList<SbrCard>();
  readonly boxList = cardList<BoxCard>();
  /** Every card, in the order in which it is shown. */
  readonly allList = computed<readonly Signal<DeviceCard>[]>(() => [
    ...this.iuList.entries(),
    ...this.plcList.entries(),
    ...this.sbrList.entries(),
    ...this.boxList.entries(),
  ]);

  readonly rooms = computed<readonly RoomRecord[]>(() => this.homeDetail()?.groupList ?? []);
  readonly haveRoom = computed(() => this.rooms().length > 0);

  readonly checkTitle = signal<View>(BY_ROOM);
  /** The slide that shows in each view; each view keeps its own. */
  readonly index = signal(0);
  readonly indexRoom = signal(0);
  readonly slideIndex = computed(() => (this.checkTitle() === BY_ROOM ? this.indexRoom() : this.index()));

  /** The card area's pages, and so its tabs, of the view in use. A slide whose cards are the same stays the same. */
  readonly slides = linkedSignal<readonly Slide[], readonly Slide[]>({
    source: () => (this.checkTitle() === BY_ROOM ? this.roomSlides() : this.kindSlides()),
    computation: (slides, previous) => slides.map((slide) => unchanged(slide, previous?.value) ?? slide),
  }).asReadonly();

  private readonly allSlide = computed<Slide>(() => ({
    key: 'all',
    name: '',
    cards: this.allList(),
    isEmpty: !this.allList().length,
  }));

  private readonly kindSlides = computed<readonly Slide[]>(() => {
    const kinds = (Object.keys(KINDS) as Kind[]).map((key) => ({
      key,
      name: KINDS[key],
      cards: this.cardsWith(({ title }) => title === key),
      isEmpty: false,
    }));
    return [this.allSlide(), ...kinds.filter(({ cards }) => cards.length)];
  });

  private readonly roomSlides = computed<readonly Slide[]>(() => {
    const rooms = this.rooms().map((room) => ({
      key: room.groupId,
      name: room.groupName || NAMELESS_ROOM,
      cards: this.cardsWith(({ groupId }) => groupId === room.groupId),
      isEmpty: isEmptyRoom(room),
    }));
    return [this.allSlide(), ...rooms];
  });

  /** Kind and room of a card change only when the whole home is loaded. */
  private cardsWith(isWanted: (card: DeviceCard) => boolean): readonly Signal<DeviceCard>[] {
    return this.allList().filter((card) => isWanted(untracked(card)));
  }

  /** Remembers the slide of the view in use. */
  showSlide(index: number): void {
    (this.checkTitle() === BY_ROOM ? this.indexRoom : this.index).set(index);
  }

  /** How another home begins: with all its devices, since its rooms are not those of the one before. */
  showAll(): void {
    this.checkTitle.set(BY_ROOM);
    this.index.set(0);
    this.indexRoom.set(0);
  }

  /** Rooms and kinds come and go; nobody may be left on a slide that is gone. */
  clampSlides(): void {
    this.indexRoom.update((index) => Math.min(index, this.rooms().length));
    this.index.update((index) => Math.min(index, this.kindSlides().length - 1));
  }

  /** Shows no devices until this home has answered; from now on it is the current one. */
  awaitHome(homeId: number | string): void {
    this.awaitedId.set(homeId);
    this.flag.set(HomeFlag.COMING);
    this.deviceList.set([]);
    this.clearCards();
  }

  clearCards(): void {
    this.iuList.set([]);
    this.plcList.set([]);
    this.sbrList.set([]);
    this.boxList.set([]);
  }
}

function isEmptyRoom({ iuList, plcList, sbrList, boxList }: RoomRecord): boolean {
  return ![iuList, plcList, sbrList, boxList].some((devices) => devices?.length);
}

function unchanged(slide: Slide, known: readonly Slide[] = []): Slide | undefined {
  return known.find(
    ({ key, name, cards, isEmpty }) =>
      key === slide.key &&
      name === slide.name &&
      isEmpty === slide.isEmpty &&
      cards.length === slide.cards.length &&
      cards.every((card, index) => card === slide.cards[index]),
  );
}
