/*
 * Clicks the banner while changes are unsaved and follows the question through to the move to the
 * alert list. `go` is a mock, so only the request to change the screen is checked.
 */
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { HistoryService } from '@/common/Navigation/historyService';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { press, shownDialog } from '@/testing/dialogs';
import { AlertBannerController } from './alertBanner';
import { AlertBannerService } from './alertBannerService';

it('asks before it leads away from unsaved changes', async () => {
  await startApp();
  const go = vi.spyOn(TestBed.inject(HistoryService), 'go').mockResolvedValue(true);
  TestBed.inject(AlertBannerService).enableBanner();
  TestBed.inject(CheckChangesService).setCheckChanges(true);
  const fixture = TestBed.createComponent(AlertBannerController);
  await fixture.whenStable();

  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  await shownDialog('Changes NOT Saved');
  // `openAlertList` awaits `mayInterrupt` before it calls `go`, so nothing may have been called
  // while the dialog is still open.
  expect(go).not.toHaveBeenCalled();
  await press("Don't Save");
  await vi.waitFor(() => expect(go).toHaveBeenCalledWith('member.alerts.list'));
});
