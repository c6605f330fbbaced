import { StorageService } from './storage.service';

describe('StorageService', () => {
  const storage = new StorageService();
  beforeEach(() => localStorage.clear());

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

  it('keeps what it has when there is no room for more', () => {
    storage.set('userAvatar', 'small');
    storage.set('userAvatar', 'x'.repeat(16_000_000));
    expect(storage.get('userAvatar')).toBe('small');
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
