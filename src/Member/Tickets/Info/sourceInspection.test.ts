/*
 * Drives the opening of the source inspection through the real router, with the server's replies
 * faked. One user without general inspection access taps three times: not assigned, failed
 * request, assigned. Only the last may leave the home screen.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateRegistry } from '@uirouter/angular';
import { sam, sent, startApp } from '@/common/Account/testing/signedInApp';
import { press, shownDialog } from '@/testing/dialogs';
import { TicketScreenState } from '../Ticket/ticketScreenState';
import { SourceInspection } from './sourceInspection';

it('opens for whoever does the ticket, and else says why it does not', async () => {
  const state = { user: { ...sam, employeeId: '91' }, ticket: signal({ id: '701', inspectionId: '57' }) };
  TestBed.configureTestingModule({
    providers: [SourceInspection, { provide: TicketScreenState, useValue: state }],
  });
  const { http, router } = await startApp();
  for (const name of ['inspections', 'inspections.detail', 'inspections.detail.info']) {
    // The parameter has to be declared for the router to keep it, and for router.is to compare it
    // below.
    TestBed.inject(StateRegistry).register({ name: `member.${name}`, params: { inspectionId: null } });
  }
  const tap = async (reply: string, status = 200) => {
    // Not awaited yet, since it can't end before the reply is flushed.
    const opening = TestBed.inject(SourceInspection).view();
    (await sent(http, '/getAssignedEmployees')).flush(reply, { status, statusText: 'Reply' });
    await opening;
  };

  await tap('{"data":[{"employeeId":"92"}]}');
  await shownDialog("aren't assigned").then(() => press('OK'));
  await tap('', 500);
  await shownDialog('Please try again').then(() => press('OK'));
  // Neither the refusal nor the failure has moved the user.
  expect(router.current.name).toBe('member.home');
  await tap('{"data":[{"employeeId":"91"}]}');
  expect(router.is('member.inspections.detail.info', { inspectionId: '57' })).toBe(true);
});
