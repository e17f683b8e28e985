/*
 * Opens the pane-count editor on a line, lets a save fail and repeats it, against a backend that
 * keeps one row in memory. In between, another user's change is made directly to that row, and it
 * has to survive the repeated save.
 */
import { HttpBackend, HttpErrorResponse, HttpResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { UIRouterGlobals } from '@uirouter/angular';
import { defer } from 'rxjs';
import { startApp } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { press, shownDialog } from '@/testing/dialogs';
import { BidShell } from '../../bidShell';
import { PanesCountController } from './panesCount';

it("keeps a colleague's count when a save that failed is repeated", async () => {
  let stored = { id: '8', report_floor_id: '1', windowtype_id: '1', panes: '4', screens: '1' };
  let isDown = true;
  const handle = ({ url, body }: HttpRequest<unknown>) =>
    defer(async () => {
      // Other requests are answered with the row as it is now, so whatever reads it again gets the
      // colleague's count.
      if (!url.endsWith('/savePaneCount'))
        return new HttpResponse({ body: JSON.stringify({ data: [stored] }) });
      if (isDown) throw new HttpErrorResponse({ status: 500 });
      // The row becomes exactly what was sent. A request with an old or missing `screens` would
      // therefore show in the last check.
      stored = (JSON.parse(String(body)) as { paneInfo: typeof stored }).paneInfo;
      return new HttpResponse({ body: '{"data":"8"}' });
    });
  TestBed.overrideProvider(HttpBackend, { useValue: { handle } });
  const shell = { bid: () => ({ id: '5' }) };
  TestBed.configureTestingModule({ providers: [MemberFrame, { provide: BidShell, useValue: shell }] });
  await startApp();
  const floors = [{ id: '1', floorName: '1st' }];
  // Must come before the component is created, which reads the parameters in its field
  // initialisers. The pane is a copy, so that typing can't alter the stored row.
  Object.assign(TestBed.inject(UIRouterGlobals).params, { pane: { ...stored }, floors });
  const fixture = TestBed.createComponent(PanesCountController);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const save = () => page.querySelector<HTMLElement>('button[matButton="filled"]')!.click();

  // The colleague's change: the server now has 7 screens, while the open form still has 1.
  stored = { ...stored, screens: '7' };
  const panes = page.querySelector<HTMLInputElement>('#panes')!;
  panes.value = '6';
  panes.dispatchEvent(new Event('input'));
  save();
  await shownDialog('could not be saved');
  await press('OK');
  await fixture.whenStable();
  expect(panes.value).toBe('6');

  isDown = false;
  save();
  await vi.waitFor(() => expect(Number(stored.panes)).toBe(6));
  expect(stored.screens).toBe('7');
});
