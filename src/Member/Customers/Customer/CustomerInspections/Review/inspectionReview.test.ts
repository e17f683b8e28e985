/*
 * Opens the review tab on a stored customer and answers its requests one by one. `open` returns
 * once the history's row is on the page, so each test starts from a loaded tab. The tests cover
 * the e-mail that is shown again, the reading of the history at intervals, and the order in which
 * options are saved and read.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { shownDialog } from '@/testing/dialogs';
import { customerConst, emailHistoryIdConst } from '@/wiring/storageKeys';
import { InspectionReviewController } from './inspectionReview';
import { ReviewTab } from './reviewTab';
import { optionsOf } from './savedOptions';

const emailed = {
  id: '5',
  historyType: 'emailed',
  historyDate: '2026-03-11T01:05:00Z',
  inspectionNumber: '230',
  emailSubject: 'Our review',
  emailMessage: 'Hello',
  emailAddress: 'ann@x.com',
  statusType: 'Sent',
};

/** The tab of customer 12, with that e-mail viewed last. */
async function open(viewedId: string, prefs: object[] = []) {
  TestBed.configureTestingModule({ providers: [MemberFrame] });
  const { storage, http } = await startApp();
  storage.set(customerConst, { id: '12', name: 'Harbor' });
  storage.set(emailHistoryIdConst, { module: 'inspections', id: viewedId });
  const screen = TestBed.createComponent(InspectionReviewController);
  const answer = async (path: string, data: unknown) => (await sent(http, path)).flush({ data });
  await answer('/getCompletedStandardInspectionsForReview', []);
  await answer('/getInspectionPrefsByUser', prefs);
  await answer('/getInspectionEmailHistory', [emailed]);
  await answer('/getOtherDatePreference', { dateFormat_invoice: '0' });
  await answer('/getUserPrefs', { phpTimeZone: 'America/New_York' });
  // 01:05 UTC on 11 March is 21:05 on 10 March in New York, so this date appears only when the
  // user's time zone has been applied.
  await vi.waitFor(() => expect(screen.nativeElement.textContent).toContain('03/10/2026'));
  const tab = screen.debugElement.injector.get(ReviewTab);
  return { storage, http, tab, answer, text: () => screen.nativeElement.textContent as string };
}

it('shows the e-mail again whose attachment was viewed', async () => {
  // The stored id matches the e-mail in the history, so its attachments are requested and its
  // dialog opens.
  const { answer } = await open('5');
  await answer('/getAttachmentsByEmailHistoryId', []);
  await shownDialog('Our review');
});

it("opens no e-mail that isn't this customer's, and forgets its id", async () => {
  // 15 is not in the history that `open` answers with. `verify` fails on any open request, so it
  // also proves that no attachments were asked for.
  const { storage, http } = await open('15');
  expect(storage.get(emailHistoryIdConst)).toBeNull();
  http.verify();
});

it('reads the history every minute, and keeps it when that fails', async () => {
  // Just the interval functions are faked. Timeouts and promises, on which the rest of the app and
  // the test wait, run as usual.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  try {
    const { http, answer, text } = await open('');
    await vi.advanceTimersByTimeAsync(60_000);
    (await sent(http, '/getInspectionEmailHistory')).error(new ProgressEvent('error'));
    // The next minute's request goes out although the last one failed, and the old row is still
    // there until its reply comes.
    await vi.advanceTimersByTimeAsync(60_000);
    expect(text()).toContain('230');
    await answer('/getInspectionEmailHistory', [{ ...emailed, statusType: 'Returned' }]);
    await vi.waitFor(() => expect(text()).toContain('Returned'));
  } finally {
    vi.useRealTimers();
  }
});

it('keeps a section that was switched off and on again', async () => {
  // The stored option is 1, so switching it off and on again ends at the value it began with.
  const { http, tab } = await open('', [{ id: '3', bestAndTargetedItems: '1' }]);
  const options = optionsOf(tab.page.value()?.prefs);
  tab.keepOptions({ ...options, bestItems: 0 });
  // The reply to the first save is still out.
  tab.keepOptions(options);
  // Both saves have to go out, in this order. If the second were dropped as unchanged against the
  // stored 1, the record would stay at 0.
  for (const bestAndTargetedItems of [0, 1]) {
    const save = await sent(http, '/InspectionUserPrefs/3');
    expect(JSON.parse(save.request.body as string)).toEqual({ id: '3', bestAndTargetedItems });
    save.flush('{"data":{"id":"3"}}');
  }
});

it('reads the options anew only when their save is through', async () => {
  const { http, tab } = await open('', [{ id: '3', bestAndTargetedItems: '1' }]);
  tab.keepOptions({ ...optionsOf(tab.page.value()?.prefs), bestItems: 0 });
  const save = await sent(http, '/InspectionUserPrefs/3');
  // A second tab is opened while the save is still out, as when the user comes back quickly.
  TestBed.createComponent(InspectionReviewController);
  await sent(http, '/getInspectionEmailHistory');
  // The history's request shows that the new tab is already loading, so the missing request for
  // the options is held back and not merely late. Read now, they could still have the old value.
  http.expectNone(({ url }) => url.endsWith('/getInspectionPrefsByUser'));
  save.flush('{"data":{"id":"3"}}');
  await sent(http, '/getInspectionPrefsByUser');
});
