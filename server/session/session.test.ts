/*
 * Drives a running server through test clients and checks who counts as signed in, what the shared
 * session holds and what a removed user is refused. One server is started for the whole file and
 * its data carries over from test to test, while each new client begins a session of its own. The
 * last test removes admin, so a test added after it can't count on that login.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startServer } from '../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
beforeAll(async () => (server = await startServer()));
afterAll(() => server.stop());

it('signs in with the right password only, and gives back what was typed', async () => {
  // The capital letter is part of the check: checkPassword lower-cases the name before the lookup,
  // so Staff finds staff.
  const user = await server.client().signIn('Staff');
  expect(user).toMatchObject({
    userid: '41',
    userAccessId: '64',
    isAppRestricted: '1',
    password: 'clean123',
  });
  expect(await server.client().signIn('staff', 'clean124')).not.toHaveProperty('token');
  expect(await server.client().signIn('nobody', '')).not.toHaveProperty('token');
});

it('keeps the session that the pages share until the user leaves', async () => {
  const client = server.client();
  const read = async (key: string) => (await client.json('/session.php', { key })).data;
  await client.json('/session.php', { type: 'set', data: { mobile: 'Y', viewUser: '62' } });
  // The session has no accessId yet, so ServerSession.signIn leaves its data alone and mobile
  // survives; it empties the data only when another user takes over.
  await client.signIn('master');
  expect([await read('mobile'), await read('never')]).toEqual(['Y', null]);

  await client.json('/session.php', { type: 'unset', key: 'viewUser' });
  await client.json('/deepModifySession.php', { keys: ['bid', 'price', 'total'], value: 12 });
  expect([await read('viewUser'), await read('bid')]).toEqual([null, { price: { total: 12 } }]);

  // Who is signed in is the server's to say.
  await client.json('/session.php', { type: 'modify', key: 'user', value: { user_id: '42' } });
  // The data getter drops a stored user and puts in the account of whoever is signed in, so 41
  // comes back and not the 42 just sent.
  expect(await read('user')).toEqual({ user_id: '41' });

  await client.form('/member/authenticate.php', { logout: true });
  expect((await client.json('/session.php', undefined, 'GET')).data).toEqual({});
});

it('makes only such a bid active as the user may open', async () => {
  const open = async (username: string, reportId: string) => {
    const client = server.client();
    await client.signIn(username);
    return (await client.form('/modules/setActiveReport.php', { moduleName: 'janitorial', reportId })).status;
  };
  // custom opens 502, so the 404 that other gets for it can't mean a missing bid.
  expect([await open('custom', '502'), await open('custom', '501'), await open('other', '502')]).toEqual([
    200, 404, 404,
  ]);
});

it('refuses a removed user on every page, and tells them only that they are none', async () => {
  const admin = server.client();
  const { token } = await admin.signIn('admin');
  // Has to follow the sign-in: the token is still correctly signed and in date, and is refused
  // because findUser no longer finds an active login.
  await server.switches.removeUser('admin');
  const photo = { token, imageType: 'Customers', imageName: '12' };
  const replies = {
    api: await admin.api('/Janitorial/Customer/viewList'),
    getImage: await admin.json('/images/getImage.php', photo),
    saveImage: await admin.json('/images/saveImage.php', { ...photo, imageData: 'eA==' }),
    mail: await admin.json('/Email/emailFromJS.php', { token, email: { type: 'feedback', message: 'Hi' } }),
    log: await admin.json('/Utils/writeToLog.php', { token, fileName: 'gpsTracking.log', message: 'Hi' }),
    bid: await admin.form('/modules/setActiveReport.php', { moduleName: 'janitorial', reportId: '501' }),
    link: await admin.form('/member/recovery.php', { resetSMS: true, employeeId: '81' }),
  };
  for (const [name, { status }] of Object.entries(replies)) expect(status, name).toBe(403);
  expect((await admin.json('/api/refreshJWT', { token })).status).toBe(403);
  expect((await admin.form('/member/recovery.php', { emailCode: true, accessId: '62' })).status).toBe(404);
  expect((await admin.json('/session.php', { key: 'user' })).data).toBeNull();
  // An answer and not a refusal: isStillUser gives false for a sound token whose user is gone.
  expect((await admin.api('/Janitorial/Users/checkIsUser')).data.isUser).toBe('0');
});
