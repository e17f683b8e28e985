/*
 * Runs the picture pages against one started server: archiving, refusals, who sees what, sizes and
 * names. The tests share that server and the master's token, and nothing puts the pictures back
 * between them, so a saved or archived photo stays so for the tests that follow. `save` and `get`
 * fill in the token and the customer type, and a test's own fields win because they are spread
 * last.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Client } from '../testing/client.ts';
import { startServer } from '../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let master: Client;
let token: string;

beforeAll(async () => {
  server = await startServer();
  master = server.client();
  ({ token } = await master.signIn('master'));
});
afterAll(() => server.stop());

const photo = { imageType: 'Customers', userId: '41' };
const save = (fields: object) => master.json('/images/saveImage.php', { token, ...photo, ...fields });
const get = (fields: object) => master.json('/images/getImage.php', { token, ...photo, ...fields });

it('archives the photo that a new one replaces', async () => {
  const [first, second] = ['Zmlyc3Q=', 'c2Vjb25k'];
  await save({ id: '20', imageName: '20', imageData: first, archiveOnly: false });
  await save({ id: '20', imageName: '20', imageData: second, archiveOnly: false });
  expect((await get({ imageName: '20' })).data).toBe(second);
  // The first save found no photo 20 to move, so the count stayed at 0. The second moved the first
  // photo to "archive/20-0" and raised `photoNum` to 1.
  expect((await get({ imageName: 'archive/20-0' })).data).toBe(first);
  expect((await master.api('/Janitorial/Customer/20', {}, 'GET')).data.photoNum).toBe('1');

  // With `archiveOnly` the photo is moved away and nothing is written in its place, so its plain
  // name then gives 404.
  await save({ imageName: '20', archiveOnly: true });
  expect((await get({ imageName: '20' })).status).toBe(404);
});

it("keeps a record's photo when the request has none, or its sender may not change the record", async () => {
  const { token: limited } = await server.client().signIn('limited');
  // Both refusals must come before the photo is moved to the archive, or the last line would find
  // nothing under the name 12.
  expect((await save({ token: limited, imageName: '12', archiveOnly: true })).status).toBe(403);
  expect((await save({ id: '12', imageName: '12', archiveOnly: false })).status).toBe(400);
  expect((await get({ imageName: '12' })).status).toBe(200);
});

it('gives strangers the logo and nothing else', async () => {
  const stranger = server.client();
  const ask = async (fields: object) =>
    (await stranger.json('/images/getImage.php', { skipToken: true, token: null, userId: '41', ...fields }))
      .status;
  // The logo is looked up before the sign-in check, in the folder of the account that `userId`
  // names.
  expect(await ask({ imageType: 'Logo', imageName: 'brightside' })).toBe(200);
  expect(await ask({ imageType: 'Employees', imageName: '81' })).toBe(403);

  const { token: others } = await stranger.signIn('other');
  // A signed-in user of another account gets 404 and not 403: the record isn't among theirs, so
  // the page answers as if there were no picture.
  expect((await get({ token: others, imageType: 'Employees', imageName: '81' })).status).toBe(404);
});

it('states the size of a picture when asked', async () => {
  const { data } = await get({ imageType: 'Logo', imageName: 'brightside', getDimensions: true });
  expect(data).toMatchObject({ width: 400, height: 160 });
});

it.each(['../../../../outside', 'archive/../../x', '/etc/passwd', '..'])(
  'refuses the name %s',
  async (imageName) => {
    expect((await save({ id: '20', imageName, imageData: 'eA==' })).status).toBe(400);
    // From images, account and type, four steps up lead to the folder above `dataDir`, which is
    // where "../../../../outside" would have been written.
    expect(existsSync(join(server.dataDir, '../outside.jpg'))).toBe(false);
  },
);
