/*
 * Runs password recovery through a started server, with clients as separate sessions and the
 * outbox to read what was sent. One server serves all the tests, so each works on a different
 * login: passwords changed and tries counted in one test remain for the next.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startServer } from '../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
beforeAll(async () => (server = await startServer()));
afterAll(() => server.stop());

const page = '/member/recovery.php';

/**
 * Asks from a fresh client, so the code is later entered in another session than the one that
 * requested it. It reads the newest message, so nothing else may be sent in between.
 */
async function codeFor(accessId: string): Promise<string> {
  await server.client().form(page, { accessId, employeeId: '', emailCode: true });
  return /\d{6}$/.exec((await server.switches.outbox()).at(-1)!.text)![0];
}

it('takes a new password once, from the session that entered the code', async () => {
  const [owner, thief] = [server.client(), server.client()];
  const recoveryCode = await codeFor('61');
  const reset = { reset: true, accessId: '61', password: 'brandnew' };

  expect((await owner.form(page, reset)).status).toBe(403);
  expect((await owner.form(page, { verify: true, accessId: '61', recoveryCode })).data).toEqual([
    { username: 'master' },
  ]);
  expect((await thief.form(page, reset)).status).toBe(403);
  // A proof counts for its own login only. This refusal leaves it unused, so the next reset still
  // succeeds and uses it up.
  expect((await owner.form(page, { ...reset, accessId: '62' })).status).toBe(403);
  expect((await owner.form(page, reset)).status).toBe(200);
  expect((await owner.form(page, { ...reset, password: 'again123' })).status).toBe(403);

  expect((await server.client().signIn('master', 'brandnew')).userAccessId).toBe('61');
  expect(await server.client().signIn('master', 'clean123')).not.toHaveProperty('token');
});

it('stops guessing after ten tries, also with new codes', async () => {
  const guesser = server.client();
  const guess = (recoveryCode: string) => guesser.form(page, { verify: true, accessId: '62', recoveryCode });
  for (let tried = 0; tried < 10; tried++) expect((await guess('wrong')).data).toEqual([]);
  // The eleventh try is refused although its code is right, since tries are counted before codes
  // are compared.
  expect((await guess(await codeFor('62'))).status).toBe(429);
});

it('ends the tokens and sessions that are older than a new password', async () => {
  const [thief, owner] = [server.client(), server.client()];
  // Signing in has to come before the reset, as only then is the token older than the new
  // password.
  const { token } = await thief.signIn('custom');
  await owner.form(page, { verify: true, accessId: '63', recoveryCode: await codeFor('63') });
  await owner.form(page, { reset: true, accessId: '63', password: 'brandnew' });

  expect((await thief.api('/Janitorial/Customer/viewList')).status).toBe(403);
  expect((await thief.api('/Janitorial/Users/checkIsUser')).status).toBe(403);
  expect((await thief.json('/api/refreshJWT', { token })).status).toBe(403);
  expect((await thief.json('/session.php', { key: 'user' })).data).toBeNull();
  await owner.signIn('custom', 'brandnew');
  expect((await owner.api('/Janitorial/Customer/viewList')).status).toBe(200);
});

it('sends a link to the stored number only, and tells a name only to whoever opened that link', async () => {
  const [admin, visitor] = [server.client(), server.client()];
  await admin.signIn('admin');
  // The number sent along differs from the stored one, and the message must go to the stored one.
  await admin.form(page, { resetSMS: true, employeeId: '84', employeeMobile: '5035550666' });
  const { to, text } = (await server.switches.outbox()).at(-1)!;
  expect(to).toBe('5035550184');

  expect((await visitor.form(page, { access: '64' })).status).toBe(403);
  await visitor.form(page, { hash: /hash=(\w+)/.exec(text)![1] });
  expect((await visitor.form(page, { access: '64' })).data).toEqual({
    firstName: 'Luis',
    lastName: 'Romero',
  });
  expect((await visitor.form(page, { access: '61' })).status).toBe(403);
});
