import type { FoundUser } from '@/common/Account/authenticateService';
import { parseMaintenanceNotice } from './Login/maintenanceNotice';
import { checkOffline } from './Login/offlineSignIn';
import { channelFor } from './Recover/codeChannel';

describe('signing in without a connection', () => {
  const kept = { username: 'sam', password: 'secret', token: 'token' };
  const right = { username: 'sam', password: 'secret' };

  it.each([
    ['the same', right, kept, 'accepted'],
    ['another spelling', { ...right, username: 'Sam' }, kept, 'refused'],
    ['another password', { ...right, password: 'Secret' }, kept, 'refused'],
    ['nothing typed and nothing kept', { ...right, password: '' }, { ...kept, password: '' }, 'refused'],
    ['no token', right, { ...kept, token: undefined }, 'needsConnection'],
  ])('%s', (_, typed, left, answer) => expect(checkOffline(typed, left)).toBe(answer));
});

describe('the maintenance notice', () => {
  const file = (...lines: string[]) => ['', '', '', '', ...lines].join('\n');

  it('has its values between two colons', () => {
    expect(parseMaintenanceNotice(file('on: 1\r', 'first:Back at 5:00', 'no colon'))).toEqual({
      isActive: true,
      message1: 'Back at 5',
      message2: '',
    });
  });

  it.each(['on:0', 'on:', 'on', 'on:11'])('%j is no maintenance', (line) =>
    expect(parseMaintenanceNotice(file(line, '', '')).isActive).toBe(false),
  );

  it('is none when it is too short', () => {
    expect(() => parseMaintenanceNotice(file('on:1', 'first:Soon'))).toThrow();
  });
});

describe('the way of a recovery code', () => {
  const user = { email: 'a@b.c', phone: '5550100', emailMatch: '0', mobileMatch: '0' } as FoundUser;

  it.each([
    ['found by username', {}, 'choice'],
    ['found by e-mail', { emailMatch: '1' }, 'email'],
    ['found by mobile', { mobileMatch: 1 }, 'phone'],
    ['has no phone', { phone: '' }, 'email'],
    ['has no e-mail', { email: '' }, 'phone'],
    ['has neither', { email: '', phone: '' }, undefined],
  ])('%s', (_, fields, channel) => expect(channelFor({ ...user, ...fields })).toBe(channel));
});
