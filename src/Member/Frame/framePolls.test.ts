/*
 * Runs the frame's polls with a fake interval service that records which keys are started. Each
 * test changes screen, lets a frame be painted and then looks at what was asked.
 */
import { TestBed } from '@angular/core/testing';
import { SignedInUser } from '@/common/Account/signedInUser';
import { IntervalService } from '@/domain/Alerts/intervalService';
import { FramePolls } from './framePolls';

/**
 * Waits for a frame and then two further timer turns, so that work put off until after the paint
 * has had its turn.
 */
const painted = () => new Promise((done) => requestAnimationFrame(() => setTimeout(() => setTimeout(done))));

function start() {
  const startInterval = vi.fn();
  // With no key active, an online refresh starts an interval.
  const intervals = { startInterval, isActive: () => false, stopAll: () => undefined };
  TestBed.configureTestingModule({
    providers: [
      { provide: IntervalService, useValue: intervals },
      { provide: SignedInUser, useValue: { find: () => ({ isAppRestricted: '0' }) } },
    ],
  });
  return { polls: TestBed.inject(FramePolls), startInterval };
}

it('asks once the new screen is painted, and once for two quick changes of screen', async () => {
  const { polls, startInterval } = start();
  polls.refreshSoon();
  polls.refreshSoon();
  expect(startInterval).not.toHaveBeenCalled();
  await painted();
  // All calls in one list: a second refresh would make it four keys long.
  expect(startInterval.mock.calls.flat()).toEqual(['alerts', 'contactSupervisor']);
});

it('asks nothing on a screen for everybody that follows at once', async () => {
  const { polls, startInterval } = start();
  polls.refreshSoon();
  polls.stop();
  await painted();
  expect(startInterval).not.toHaveBeenCalled();
});
