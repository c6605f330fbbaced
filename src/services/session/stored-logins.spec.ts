import { TestBed } from '@angular/core/testing';
import { SessionFixture, settle } from '../../testing/session-fixture';
import { StoredLogins } from './stored-logins';

describe('StoredLogins', () => {
  let fixture: SessionFixture;
  let logins: StoredLogins;
  beforeEach(() => {
    fixture = new SessionFixture();
    logins = TestBed.inject(StoredLogins);
  });

  it.each([
    [true, 'abc123'],
    [false, ''],
  ])(
    'takes a password of an earlier version out of plain storage (remember: %s)',
    async (isReme, password) => {
      const old = { mobileNum: '13800138000', pwd: 'abc123', againPwd: 'abc123', isReme, autoLogin: true };
      localStorage.setItem('userLogin', JSON.stringify(old));
      expect(logins.read()).toMatchObject({ mobileNum: '13800138000', pwd: '', isReme, autoLogin: true });
      expect(JSON.stringify({ ...localStorage })).not.toContain('abc123');
      expect(await logins.password()).toBe(password);
    },
  );

  it.each([
    // what is stored, then what a log-out leaves of it
    [{ isReme: true, pwd: 'abc123' }, { isReme: true, autoLogin: false }, 'abc123'],
    [{ isReme: true, pwd: '' }, { isReme: false, autoLogin: false }, undefined],
    [{ isReme: false, pwd: 'abc123' }, { isReme: false, autoLogin: false }, undefined],
  ])('after a log-out %o', async (form, left, secret) => {
    logins.write({ mobileNum: '13800138000', autoLogin: true, ...form });
    logins.stopAutoLogin();
    await settle();
    expect(fixture.stored('userLogin')).toMatchObject(left);
    expect(fixture.secret).toBe(secret);
  });

  it('forgets the password together with the form', async () => {
    logins.write({ mobileNum: '13800138000', pwd: 'abc123', isReme: true });
    logins.remove();
    await settle();
    expect([fixture.stored('userLogin'), fixture.secret]).toEqual([null, undefined]);
  });
});
