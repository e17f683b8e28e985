/*
 * Opens the copy dialog of a ticket, lets the first request fail and the second succeed, and
 * checks what the dialog closes with. Both attempts go through one helper, which presses the
 * filled button and hands back the pending request for the test to answer.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { UIRouterModule } from '@uirouter/angular';
import { sent } from '@/common/Account/testing/signedInApp';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { press, shownDialog } from '@/testing/dialogs';
import { userConst } from '@/wiring/storageKeys';
import { user } from '@/domain/Sync/testing/recordPhone';

import { TicketCopyDialogs } from './ticketCopyDialogs';

// The first value is put into the reply as raw JSON: "6" in quotes arrives as the new id, while
// null tells no id, and the dialog then closes with true.
it.each([
  ['"6"', '6'],
  ['null', true],
])('stays after a failure, and closes when the copy is made, with data %s', async (data, closedWith) => {
  TestBed.configureTestingModule({
    imports: [UIRouterModule.forRoot({ useHash: true })],
    providers: [provideHttpClient(), provideHttpClientTesting()],
  });
  TestBed.inject(LocalStorageService).set(userConst, user);
  const http = TestBed.inject(HttpTestingController);
  const dialog = TestBed.inject(TicketCopyDialogs).openCreateCopyModal({ id: '5', name: 'Lobby' });
  const create = async () => {
    await shownDialog('Copy Ticket');
    // The buttons are disabled while a save is busy, and a click on a disabled button sends
    // nothing.
    await vi.waitFor(() => expect(document.querySelector('.svDialog button:disabled')).toBeNull());
    document.querySelector<HTMLButtonElement>('.svDialog [matbutton=filled]')!.click();
    return sent(http, '/createCopy');
  };

  (await create()).flush('', { status: 500, statusText: 'Error' });
  await shownDialog('try again');
  await press('OK');
  const second = await create();
  expect(second.request.body).toBe('{"id":"5","name":"Lobby"}');
  second.flush(`{"data":${data}}`);
  expect(await dialog.result).toBe(closedWith);
});
