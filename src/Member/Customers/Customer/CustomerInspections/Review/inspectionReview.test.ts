import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { shownDialog } from '@/testing/dialogs';
import { customerConst, emailHistoryIdConst } from '@/wiring/storageKeys';
import { InspectionReviewController } from './inspectionReview';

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
async function open(viewedId: string) {
  TestBed.configureTestingModule({ providers: [MemberFrame] });
  const { storage, http } = await startApp();
  storage.set(customerConst, { id: '12', name: 'Harbor' });
  storage.set(emailHistoryIdConst, { module: 'inspections', id: viewedId });
  const screen = TestBed.createComponent(InspectionReviewController);
  const answer = async (path: string, data: unknown) => (await sent(http, path)).flush({ data });
  await answer('/getCompletedStandardInspectionsForReview', []);
  await answer('/getInspectionPrefsByUser', []);
  await answer('/getInspectionEmailHistory', [emailed]);
  await answer('/getOtherDatePreference', { dateFormat_invoice: '0' });
  await answer('/getUserPrefs', { phpTimeZone: 'America/New_York' });
  await vi.waitFor(() => expect(screen.nativeElement.textContent).toContain('03/10/2026'));
  return { storage, http, answer, text: () => screen.nativeElement.textContent as string };
}

it('shows the e-mail again whose attachment was viewed', async () => {
  const { answer } = await open('5');
  await answer('/getAttachmentsByEmailHistoryId', []);
  await shownDialog('Our review');
});

it("opens no e-mail that isn't this customer's, and forgets its id", async () => {
  const { storage, http } = await open('15');
  expect(storage.get(emailHistoryIdConst)).toBeNull();
  http.verify();
});

it('reads the history every minute, and keeps it when that fails', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  try {
    const { http, answer, text } = await open('');
    await vi.advanceTimersByTimeAsync(60_000);
    (await sent(http, '/getInspectionEmailHistory')).error(new ProgressEvent('error'));
    await vi.advanceTimersByTimeAsync(60_000);
    expect(text()).toContain('230');
    await answer('/getInspectionEmailHistory', [{ ...emailed, statusType: 'Returned' }]);
    await vi.waitFor(() => expect(text()).toContain('Returned'));
  } finally {
    vi.useRealTimers();
  }
});
