import { afterAll, beforeAll, expect, it } from 'vitest';
import { startServer } from '../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
beforeAll(async () => (server = await startServer()));
afterAll(() => server.stop());

const page = '/member/recovery.php';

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
  expect((await owner.form(page, { ...reset, accessId: '62' })).status).toBe(403);
  expect((await owner.form(page, reset)).status).toBe(200);
  expect((await owner.form(page, { ...reset, password: 'again123' })).status).toBe(403);

  expect((await server.client().signIn('master', 'brandnew')).userAccessId).toBe('61');
  expect(await server.client().signIn('master', 'clean123')).toBe(false);
});

it('stops guessing after ten tries, also with new codes', async () => {
  const guesser = server.client();
  const guess = (recoveryCode: string) => guesser.form(page, { verify: true, accessId: '62', recoveryCode });
  for (let tried = 0; tried < 10; tried++) expect((await guess('wrong')).data).toEqual([]);
  expect((await guess(await codeFor('62'))).status).toBe(429);
});
