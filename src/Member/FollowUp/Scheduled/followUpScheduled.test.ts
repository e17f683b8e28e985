import { TestBed } from '@angular/core/testing';
import { startApp, tokenFor } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { AppEvents } from '@/common/Utils/appEvents';
import { FollowUpsService } from '@/domain/FollowUps/followUpsService';
import { FollowUpLists } from '../followUpLists';
import { FollowUpScheduledController } from './followUpScheduled';

it('shows what is due today when the phone is opened on another day', async () => {
  // Real timers keep running because `Date` alone is faked; the clock has to be set before the
  // page works out its day.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2030, 5, 11, 18) });
  onTestFinished(() => void vi.useRealTimers());
  let due = 'Hilltop';
  const getFollowUpsForGroup = async ({ grouping }: { grouping: string }) =>
    grouping === 'Today' ? [{ buildingName: due, followUpType: 'first', displayDate: '2030-06-11' }] : [];
  TestBed.configureTestingModule({
    providers: [
      MemberFrame,
      FollowUpLists,
      { provide: FollowUpsService, useValue: { getFollowUpsForGroup } },
    ],
  });
  await startApp({ token: tokenFor(2 * 24 * 3600) });
  const page = TestBed.createComponent(FollowUpScheduledController).nativeElement as HTMLElement;
  const shows = (name: string) =>
    vi.waitFor(() => expect(page.textContent).toContain(name), { timeout: 10_000 });
  await shows('Hilltop');

  // Both the new row and the new date must be in place before the event, as the event sets off the
  // reading.
  due = 'Riverside';
  vi.setSystemTime(new Date(2030, 5, 12, 7));
  TestBed.inject(AppEvents).emit('appResumed');
  await shows('Riverside');
});
