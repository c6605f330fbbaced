/*
 * Checks which scanned texts count as invitations and how a joined home's name is counted up.
 */
import { nameRepeat, readInvitation } from './invitation';

it.each([
  ['https://a/b/123?brand=1', { homeId: 123, homeName: '', token: '', adminId: '' }],
  ['https://a/b/?brand=1', { homeId: 0 }],
  ['7?brand=1&token=a=b&homeName=甲&homeName=乙?adminId=5', { token: 'a', homeName: '甲', adminId: '' }],
  ['7?brand=1&homeName=%E5%AE%B6+1&token=100%', { homeName: '家+1', token: '100%' }],
])('%s invites', (text, invitation) => {
  // Rows name only the fields they are about. The first of two equal keys wins, and a value ends
  // at a second '=' or '?'.
  expect(readInvitation(text)).toMatchObject(invitation);
});

it.each([
  '',
  'a/7',
  'a/7?brand=2',
  'a/7?brand=01',
  'a/7?Brand=1',
  'a/7?brand',
  'a/7x?brand=1',
  'a/..?brand=1',
])('"%s" is no invitation', (text) => expect(readInvitation(text)).toBeUndefined());

it.each([
  ['A', ['B'], 'A'],
  ['A', ['A(1)', 'A'], 'A(2)'],
  ['A(3)', ['A(3)'], 'A(4)'],
  ['A(x)', ['A(x)', 'A(x)(1)'], 'A(x)(1)(1)'],
  ['A(', ['A('], 'A((1)'],
  ['A(9007199254740992)', ['A(9007199254740992)'], 'A(9007199254740992)(1)'],
])('%s among %j is joined as %s', (name, taken, joined) => {
  // At 9007199254740992 adding one changes nothing in floating point, so '(1)' is appended instead
  // of recursing forever.
  expect(nameRepeat(name, taken)).toBe(joined);
});
