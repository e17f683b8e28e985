/*
 * Checks that the preview reopens the package of its own browser tab before it asks for any pages.
 * Both tests start with the activation request still unanswered, and then let it succeed or fail.
 */
import { TestBed } from '@angular/core/testing';
import { sent } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { SiteBids } from '@/domain/Bids/Opening/siteBids';
import { startBidApp } from '@/domain/Bids/testing/startBidApp';
import { press, shownDialog } from '@/testing/dialogs';
import { CombinedPreviewController } from './combinedPreview';

/** The preview in a browser tab that has worked on package 71, after another tab has opened its own. */
async function openPreview() {
  TestBed.configureTestingModule({ providers: [MemberFrame] });
  // Only the load counts here, and the pages need a browser's layout.
  TestBed.overrideComponent(CombinedPreviewController, { set: { template: '' } });
  const { http } = await startBidApp();
  // Not awaited yet: it can only finish once the request below has its answer.
  const working = TestBed.inject(SiteBids).setActiveCombinedBidInSession('71');
  (await sent(http, '/setActiveCombinedReport.php')).flush('true');
  await working;
  // Creating the component is enough to start the load, which sends a second activation. It is
  // returned unanswered, so that each test decides how it ends.
  TestBed.createComponent(CombinedPreviewController);
  return { http, activation: await sent(http, '/setActiveCombinedReport.php') };
}

it('shows the package of its own browser tab', async () => {
  const { http, activation } = await openPreview();
  expect(JSON.parse(activation.request.body as string)).toEqual({ combinedBidId: '71' });
  // The preview request must not go out before the activation is answered, or the site could reply
  // with the other tab's package.
  http.expectNone(({ url }) => url.endsWith('/modules/combinedBid/'));
  activation.flush('true');
  await sent(http, '/modules/combinedBid/');
});

it('shows no package when the web site has failed to open it', async () => {
  const { http, activation } = await openPreview();
  activation.flush('', { status: 500, statusText: 'Failed' });
  await shownDialog('failed');
  await press('OK');
  // Checked after the dialog is closed, since the load could otherwise still go on from there.
  http.expectNone(({ url }) => url.endsWith('/modules/combinedBid/'));
});
