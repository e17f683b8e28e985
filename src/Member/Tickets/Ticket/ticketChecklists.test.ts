/*
 * Opens the checklists of an open ticket twice, with mocked HTTP and a spy for navigation: once to
 * the end, and once with the screen left before the answer comes.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { DialogDismissed } from '@/common/Dialogs/dialogHandle';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { TicketChecklists } from './ticketChecklists';
import { TicketScreenState } from './ticketScreenState';

it('covers the ticket until it knows which list to open, and opens none once that is left', async () => {
  const state = { ticket: signal({ id: '9', status: 'Open' }), user: {} };
  TestBed.configureTestingModule({
    providers: [TicketChecklists, { provide: TicketScreenState, useValue: state }],
  });
  const { http, router } = await startApp();
  const go = vi.spyOn(TestBed.inject(HistoryService), 'go').mockResolvedValue(true);
  const checklists = TestBed.inject(TicketChecklists);
  // Stops at the pending request, so that a case can act before it calls answer(). The one row in
  // the reply is enough for the ticket to count as begun.
  const tap = async () => {
    const opened = checklists.open();
    const inProgress = await sent(http, '/getInUseChecklistInfoForTicket');
    expect(TestBed.inject(ScreenSave).busy()).toBe(true);
    return { opened, answer: () => inProgress.flush('{"data":[{"id":"3"}]}') };
  };

  const first = await tap();
  first.answer();
  await first.opened;
  expect(go).toHaveBeenCalledExactlyOnceWith('member.tickets.checklists.list.inProgress', expect.anything());

  const second = await tap();
  // Leaving while the request is pending must make open() reject, so the count of navigations
  // stays at 1.
  await router.go('member.review');
  second.answer();
  await expect(second.opened).rejects.toBeInstanceOf(DialogDismissed);
  expect(go).toHaveBeenCalledTimes(1);
});
