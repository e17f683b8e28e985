/*
 * Runs the creator against a fake server and a real router, with a target screen whose code fails
 * to load at first.
 */
import { TestBed } from '@angular/core/testing';
import { StateRegistry } from '@uirouter/angular';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { InspectionCreator } from './inspectionCreator';

it('makes one inspection, however often its screen fails to open', async () => {
  TestBed.configureTestingModule({ providers: [InspectionCreator] });
  const { http, router } = await startApp();
  // Keeps the router from reporting the failed openings, which are intended here.
  router.defaultErrorHandler(() => undefined);
  let tries = 0;
  const lazyLoad = async () => {
    // The first two loads fail and the third succeeds.
    if (++tries < 3) throw new TypeError('Failed to fetch dynamically imported module');
    return {};
  };
  for (const state of [
    { name: 'member.inspections', abstract: true },
    { name: 'member.inspections.detail', abstract: true },
    { name: 'member.inspections.detail.info', params: { inspectionId: null }, lazyLoad },
  ])
    TestBed.inject(StateRegistry).register(state);
  const creator = TestBed.inject(InspectionCreator);

  // Not awaited yet, because the promise can't settle before the request below is answered.
  const created = creator.create('5', 'Lobby');
  (await sent(http, '/createInspectionFromTemplate')).flush('{"data":"9"}');
  await created;
  // The inspection exists by now, but its screen failed to load, so the user is still where they
  // were.
  expect(router.current.name).toBe('member.home');
  await creator.create('5', 'Lobby');
  await creator.create('5', 'Lobby');
  expect([router.current.name, router.params['inspectionId']]).toEqual([
    'member.inspections.detail.info',
    '9',
  ]);
  // The two repeats reused id 9 and sent no request of their own.
  http.expectNone(({ url }) => url.endsWith('/createInspectionFromTemplate'));
});
