/*
 * Plays a service that checks stamps against the writer that must survive lost answers. The room
 * keeps the true state, the line decides what goes wrong with the next change, and the list of
 * sent stamps shows how often and with what knowledge the app wrote.
 */
import type { ResponseEnvelope } from '../../core/records/session';
import { SureWrites } from './sure-writes';

interface Room {
  name: string;
  stamp: number;
}
type Reply = Pick<ResponseEnvelope, 'code' | 'message'>;
const answer = (code: string): Reply => ({ code, message: '' });

/** A service that may lose what it is sent, or its own answer, or never come to either, and refuses an old stamp. */
function createRoom() {
  const held: Room = { name: 'study', stamp: 1 };
  const line = { loses: '' as '' | 'request' | 'answer', hangs: false, reads: true };
  // The app's own copy of the stamp. It falls behind held.stamp when an answer is lost or somebody
  // else writes, until a read brings it up to date.
  let stamp = held.stamp;
  const writes = new SureWrites<Room>({
    read: async () => (line.reads ? { ...held } : undefined),
    take: (now) => (stamp = now.stamp),
  });
  const sent: number[] = [];
  const rename = (name: string) =>
    writes.write({
      isDone: (now) => now.name === name,
      send: async () => {
        sent.push(stamp);
        const { loses, hangs } = line;
        // A fault strikes one change only, whereas a failing read lasts until the test ends it.
        Object.assign(line, { loses: '', hangs: false });
        const lose = async () => {
          if (hangs) await new Promise(() => undefined);
          throw new Error('lost');
        };
        if (loses === 'request') return lose();
        if (stamp !== held.stamp) return answer('211') as ResponseEnvelope;
        // From here on the change has arrived, even if its answer is then lost and the app's stamp
        // stays old.
        Object.assign(held, { name, stamp: held.stamp + 1 });
        if (loses === 'answer') return lose();
        stamp = held.stamp;
        return answer('200') as ResponseEnvelope;
      },
    });
  return { held, line, sent, rename };
}

describe('SureWrites', () => {
  it('takes a change whose answer was lost for done', async () => {
    const room = createRoom();
    room.line.loses = 'answer';
    expect(await room.rename('nursery')).toEqual({ isDone: true, reply: undefined, held: room.held });
    expect(room.sent).toHaveLength(1);
  });

  it('sends the new stamp after a change that never arrived, or that somebody else was faster with', async () => {
    const room = createRoom();
    room.line.loses = 'request';
    expect((await room.rename('nursery')).isDone).toBe(false);
    Object.assign(room.held, { name: 'attic', stamp: 7 });
    expect(await room.rename('nursery')).toMatchObject({ isDone: false, reply: { code: '211' } });
    expect((await room.rename('nursery')).isDone).toBe(true);
    // The second 1 is refused, since the room is at 7 by then; the read after the refusal supplies
    // the 7 for the third try.
    expect(room.sent).toEqual([1, 1, 7]);
  });

  it('sends nothing while nobody knows what became of the last change', async () => {
    const room = createRoom();
    Object.assign(room.line, { loses: 'answer', reads: false });
    expect((await room.rename('nursery')).isDone).toBe(false);
    // The read before sending fails too, so the write gives up without sending.
    expect((await room.rename('nursery')).isDone).toBe(false);
    room.line.reads = true;
    expect((await room.rename('nursery')).isDone).toBe(true);
    expect(room.sent).toHaveLength(1);
  });

  it('looks first while an answer is still to come, and sends what puts a change back that has not arrived', async () => {
    const room = createRoom();
    Object.assign(room.line, { loses: 'answer', hangs: true });
    void room.rename('nursery');
    expect(await room.rename('nursery')).toMatchObject({ isDone: true, held: { stamp: 2 } });
    expect(room.sent).toHaveLength(1);

    Object.assign(room.line, { loses: 'request', hangs: true });
    void room.rename('attic');
    // The room still reads 'nursery', but 'attic' is under way and could yet arrive, so this is
    // not taken for done. Sending raises the stamp from 2 to 3, and a late 'attic' with stamp 2
    // would be refused.
    expect((await room.rename('nursery')).isDone).toBe(true);
    expect(room.sent).toHaveLength(3);
  });
});
