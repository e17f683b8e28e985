/*
 * Runs `ReviewEmail.start` against answers given by hand and watches where it navigates. The
 * helper `start` opens the app, replaces the navigation with a spy and answers the request for the
 * customer. Each test then answers the request for the text, and only after that can it await the
 * outcome.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { HistoryService } from '@/common/Navigation/historyService';
import { shownDialog } from '@/testing/dialogs';
import { ReviewEmail } from './reviewEmail';

/**
 * A building id that is zero as a number leaves no choice of recipient, so no dialog opens and the
 * customer's own record is fetched.
 */
const inspection = { id: '7', customerId: '12', customerBuildingId: '0' };
const mail = { companyName: 'Brightside', reviewOptions: { bestAreas: 1 } };

async function start(useStandardEmail: string) {
  const { http } = await startApp();
  const go = vi.spyOn(TestBed.inject(HistoryService), 'go').mockResolvedValue(true);
  const started = TestBed.inject(ReviewEmail).start(inspection, { ...mail, useStandardEmail });
  const customer = { id: '12', name: 'Harbor', firstName: 'Ana', email: 'ana@x.com' };
  (await sent(http, '/Customer/12')).flush({ data: customer });
  return { http, go, started };
}

it('writes to the customer where there is no further building, with the own text or the standard one', async () => {
  for (const [useStandard, action] of [
    ['0', '/getEmailPrefsByUser'],
    ['1', '/getStandardEmail'],
  ]) {
    const { http, go, started } = await start(useStandard);
    const text = { emailSubject: '{Building Name}', emailBody: 'Hi {First Name},<br>{companyname}' };
    (await sent(http, action)).flush({ data: [text] });
    await started;
    // `customerOf` uses the customer's name as the building name too, which is why "{Building
    // Name}" turns into "Harbor".
    expect(go).toHaveBeenCalledWith('member.email', {
      emailPref: { emailSubject: 'Harbor', emailBody: 'Hi Ana,\nBrightside' },
      emailData: {
        type: 'inspectionReview',
        itemId: '7',
        recipients: 'ana@x.com',
        reviewOptions: { bestAreas: 1 },
      },
      PDFService: null,
    });
    // Gives the second round services and a spy of its own.
    TestBed.resetTestingModule();
  }
});

it('says so when the text cannot be read', async () => {
  const { http, go, started } = await start('1');
  (await sent(http, '/getStandardEmail')).flush(null, { status: 500, statusText: 'Failed' });
  await started;
  await shownDialog('The email could not be prepared');
  expect(go).not.toHaveBeenCalled();
});
