/*
 * Checks that moving to a login or recovery screen ends the running polls even without a log-out,
 * while the performance review leaves them running.
 */
import { TestBed } from '@angular/core/testing';
import { onTestFinished } from 'vitest';
import { startApp } from '@/common/Account/testing/signedInApp';
import { IntervalService } from '@/domain/Alerts/intervalService';
import { ScreenChanges } from './screenChanges';

it.each([
  ['authenticate.login', []],
  ['authenticate.recover', []],
  ['member.review', ['alerts']],
])('on the way to %s without a log-out, the polls that go on are %j', async (screen, active) => {
  const { router } = await startApp();
  TestBed.inject(ScreenChanges).watch();
  const polls = TestBed.inject(IntervalService);
  // Registered before the expectation, so the polls also stop when the test fails.
  onTestFinished(() => polls.stopAll());
  polls.startInterval('alerts');
  await router.go(screen);
  expect(polls.getAllActive()).toEqual(active);
});
