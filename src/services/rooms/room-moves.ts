import { sameId } from '../../core/ids';
import type { RoomLists } from '../../core/records/room';
import { type RoomDevice, devicesOf, listsOf } from './room-devices';

type Room = Partial<RoomLists> & { groupId: number };

/** By the key of its device: where a user has put it. Without a room it has left those that were looked at. */
export type Moves = ReadonlyMap<string, { device: RoomDevice; groupId?: number }>;

const placesIn = (rooms: readonly Room[]): Moves =>
  new Map(
    rooms.flatMap((room) =>
      devicesOf(room).map((device) => [device.key, { device, groupId: room.groupId }] as const),
    ),
  );

/** What was moved from one look at some rooms to the next. */
export function movesBetween(before: readonly Room[], after: readonly Room[]): Moves {
  const [from, to] = [placesIn(before), placesIn(after)];
  const gone = [...from]
    .filter(([key]) => !to.has(key))
    .map(([key, { device }]) => [key, { device }] as const);
  return new Map([...gone, ...[...to].filter(([key, { groupId }]) => from.get(key)?.groupId !== groupId)]);
}

/** The same moves in the rooms as they are by now. What went into a room that is gone stays where it is. */
export function withMoves<T extends Room>(rooms: readonly T[], moves: Moves): (T & RoomLists)[] {
  const hasRoom = (id?: number) => id === undefined || rooms.some(({ groupId }) => sameId(groupId, id));
  const known = [...moves].filter(([, { groupId }]) => hasRoom(groupId));
  return rooms.map((room) => {
    const isElsewhere = ({ key }: RoomDevice) =>
      known.some(([moved, { groupId }]) => moved === key && !sameId(groupId, room.groupId));
    const held = devicesOf(room).filter((device) => !isElsewhere(device));
    const added = known
      .filter(([key, { groupId }]) => sameId(groupId, room.groupId) && !held.some((one) => one.key === key))
      .map(([, { device }]) => device);
    return { ...room, ...listsOf([...held, ...added]) };
  });
}

/** Whether every device is where the moves would put it. */
export const areMade = (moves: Moves, rooms: readonly Room[]) =>
  !movesBetween(rooms, withMoves(rooms, moves)).size;
