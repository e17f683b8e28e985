/*
 * Checks how CrossUsers builds its list of people and settles on one of them. A load asks the
 * session for the viewed user, then for the owners of bids, and for an estimator also for the
 * rights granted; the tests answer these requests by hand, in that order. What is checked
 * afterwards is the list, the selection, the stored ids and the announced event.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { selectedUserConst, userConst, viewUserConst } from '@/wiring/storageKeys';
import { heard } from '../testing/framedApp';
import { CrossUsers } from './crossUsers';

const person = (id: string) => ({ userAccessId: id, firstName: 'User', lastName: id });
const owners = (...ids: string[]) =>
  JSON.stringify({ data: Object.fromEntries(ids.map((id) => [id, person(id)])) });

/** Signed in as user 12. */
async function start(role: string) {
  TestBed.configureTestingModule({ providers: [CrossUsers] });
  const { storage, http } = await startApp();
  storage.set(userConst, { ...storage.get(userConst)!, role });
  const users = TestBed.inject(CrossUsers);

  /** Starts a load; the session answers at once, the owners of bids when the test says so. */
  async function load(rightText: string, viewUser: string) {
    // Not awaited here, as the load can't finish before its requests are answered. It is returned
    // inside an object because an async function that returned the promise itself would wait for
    // it, and the test could never send the owners.
    const done = users.load(rightText);
    (await sent(http, '/session.php')).flush(viewUser);
    return { done, request: await sent(http, '/getUsersWithModuleBids') };
  }
  const listed = () => users.usersToAccess().map(({ accessId }) => accessId);
  return { storage, http, users, load, listed, announced: heard('selectedCrossUser') };
}

// The id is accepted with or without quotes, but only if it is among the owners: 99 isn't, and the
// HTML page isn't JSON. In those cases the selection falls back to user 12, viewUserConst stays
// null and nothing is announced.
it.each([
  ['"30"', '30'],
  ['30', '30'],
  ['"99"', undefined],
  ['null', undefined],
  ['<html>', undefined],
])('an owner whose session holds %s goes on with user %s', async (viewUser, chosen) => {
  const { storage, users, load, listed, announced } = await start('master');
  const { done, request } = await load('Maid', viewUser);
  expect(JSON.parse(request.request.body as string)).toEqual({ module: 'maidService', userId: '7' });
  request.flush(owners('5', '12', '30'));
  await done;

  // User 12 moves to the front and isn't repeated, although the owners include them.
  expect(listed()).toEqual(['12', '5', '30']);
  expect(users.selectedUser()?.accessId).toBe(chosen ?? '12');
  expect(storage.get(selectedUserConst)).toBe(chosen ?? '12');
  expect(storage.get(viewUserConst)).toBe(chosen ?? null);
  expect(announced).toEqual(chosen ? [{ accessId: chosen, name: `User ${chosen}` }] : []);
});

// An estimator sees the overlap of two answers: 5 has bids but granted no right, 31 granted one
// but has no bids, so only 30 joins user 12. For Construction the two requests name the trade
// differently.
it.each([
  ['Construction', 'constructionCleaning', 'construction'],
  ['Follow-up', 'janitorial', 'janitorial'],
  ['Move In/Out', 'moving', 'moving'],
])('on %s an estimator sees those who were granted and own bids', async (rightText, module, page) => {
  const { http, load, listed } = await start('Estimator');
  const { done, request } = await load(rightText, 'null');
  request.flush(owners('5', '30'));
  const rights = await sent(http, '/getUsersToAccess_byPage');
  rights.flush(JSON.stringify({ data: ['30', '31'].map((userToAccessId) => ({ userToAccessId })) }));
  await done;

  expect(listed()).toEqual(['12', '30']);
  expect(JSON.parse(request.request.body as string)).toMatchObject({ module });
  expect(JSON.parse(rights.request.body as string)).toMatchObject({ page });
});

it('goes on with the user who was chosen last when the session has no answer', async () => {
  const { users, load } = await start('master');
  // The first round selects 30 from the session, then chooses index 1 of 12, 5, 30, which is user
  // 5. The second answer names nobody, so 5 has to survive the reload.
  for (const viewUser of ['"30"', '']) {
    const { done, request } = await load('Follow-up', viewUser);
    request.flush(owners('5', '30'));
    await done;
    if (viewUser) users.choose(users.usersToAccess()[1]);
  }
  expect(users.selectedUser()?.accessId).toBe('5');
});

it('stays with its user when another browser tab has chosen one', async () => {
  const { storage, users, load } = await start('master');
  storage.set(viewUserConst, '5');
  // Written past the storage service, as another tab would do it. The session says 30 as well, yet
  // the 5 set through the service wins.
  localStorage.setItem('viewUser', '30');
  const { done, request } = await load('Follow-up', '"30"');
  request.flush(owners('5', '30'));
  await done;
  expect(users.selectedUser()?.accessId).toBe('5');
});

it('lists nobody else when the server fails', async () => {
  const { load, listed, announced } = await start('master');
  const { done, request } = await load('Tile', '"30"');
  request.flush('', { status: 500, statusText: 'Error' });
  await done;
  expect([listed(), announced]).toEqual([['12'], []]);
});

// Both loads are open when Carpet is answered first. The session names 5, who is only among the
// Tile owners, so taking the late answer would show up as 5 in the list.
it('drops the late answer for the trade before', async () => {
  const { load, listed, announced } = await start('master');
  const [tile, carpet] = [await load('Tile', '"5"'), await load('Carpet', '"5"')];
  carpet.request.flush(owners('30'));
  await carpet.done;
  tile.request.flush(owners('5'));
  await tile.done;
  expect([listed(), announced]).toEqual([['12', '30'], []]);
});
