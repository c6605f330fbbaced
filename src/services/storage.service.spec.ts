/*
 * Exercises StorageService against the environment's own localStorage: the round trip of single
 * values, the lists written record by record, and writes that find no room. One service instance
 * serves all the tests; what is emptied between them is the storage.
 */
import type { MessageRecord } from '../core/records/session';
import { StorageService } from './storage.service';

describe('StorageService', () => {
  const storage = new StorageService();
  beforeEach(() => localStorage.clear());

  // The text 'undefined' survives because it is stored with JSON quotes, unlike the bare word
  // written for the value undefined.
  it.each([
    [{ a: [1] }, { a: [1] }],
    [0, 0],
    [false, false],
    ['undefined', 'undefined'],
    ['', null],
    [null, null],
    [undefined, null],
  ])('gives back %o as %o', (stored, read) => {
    storage.set('token', stored as never);
    expect(storage.get('token')).toEqual(read);
  });

  it('gives back long lists whatever the names in them', () => {
    const records = [{ iuName: '沙发区é😀' }, { iuName: '\\u0041 "' }];
    storage.setRecords('iuList', records as never);
    expect(storage.get('iuList')).toEqual(records);
  });

  it('forgets what is no longer true when there is no room for the new, but no message', () => {
    const message = { msg: 'old' } as MessageRecord;
    storage.set('userAvatar', 'small');
    storage.set('message', [message]);
    // This exceeds the quota, so both later writes fail: the avatar's key is removed, while the
    // message list keeps its earlier value.
    const long = 'x'.repeat(16_000_000);
    storage.set('userAvatar', long);
    storage.set('message', [{ ...message, msg: long }, message]);
    expect([storage.get('userAvatar'), storage.get('message')]).toEqual([null, [message]]);
  });

  it('knows its keys', () => {
    // @ts-expect-error The key ends in a colon.
    expect(storage.get('iuAllListToSmart')).toBeNull();
  });

  it('reads a text that is no JSON as nothing', () => {
    localStorage.setItem('token', '{half');
    expect(storage.get('token')).toBeNull();
  });
});
