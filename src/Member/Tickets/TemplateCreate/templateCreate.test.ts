/*
 * Runs the template form from the loaded bid to the proposal it returns to, with a real router and
 * faked replies. The helper open registers the needed states, goes to a sample state with the
 * parameters and creates the form there. The tests then fill, tap and answer the requests in the
 * order in which the form sends them. They cover double taps, a failed session, a failed
 * navigation, a failed save and a wrong module.
 */
import { TestBed } from '@angular/core/testing';
import { StateRegistry, TransitionService } from '@uirouter/angular';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { press, shownDialog } from '@/testing/dialogs';
import { TemplateCreate } from './templateCreate';

/**
 * Frequency 1 asks for exactly one picked day, and the empty building must reach the server as
 * null.
 */
const bid = {
  id: '501',
  reportid: '501',
  frequencyId: '1',
  customerId: '12',
  customerBuildingId: '',
  buildingTypeId: '2',
};
const janitorial = { module: 'Janitorial', page: 'proposalReports', bidId: '501' };

async function open(kind: 'ticket' | 'inspection', params: object = janitorial) {
  TestBed.configureTestingModule({ providers: [MemberFrame] });
  const { http, router } = await startApp();
  // Both proposal states declare the two ids with null as default, so a test can tell an id that
  // was handed over from none.
  const ids = { newTicketTemplateId: null, newInspectionTemplateId: null };
  for (const state of [
    { name: 'member.sample', params: { module: null, page: null, bidId: null } },
    { name: 'member.combined' },
    { name: 'member.combined.proposal', params: ids },
    { name: 'member.bids' },
    { name: 'member.bids.bid' },
    { name: 'member.bids.bid.proposal', params: ids },
  ]) {
    TestBed.inject(StateRegistry).register(state);
  }
  // Before the component is created, so that the form finds its parameters in the current state.
  await router.go('member.sample', params);
  const fixture = TestBed.createComponent(TemplateCreate);
  fixture.componentRef.setInput('kind', kind);
  fixture.autoDetectChanges();
  const page = fixture.nativeElement as HTMLElement;

  // Replies to the request with the data wrapped as the server does, and gives back what the form
  // had sent.
  const answer = async (path: string, data: unknown) => {
    const request = await sent(http, path);
    request.flush(JSON.stringify({ data }));
    return JSON.parse(request.request.body as string);
  };
  return {
    http,
    router,
    answer,
    arrivesAt: (state: string) => vi.waitFor(() => expect(router.current.name).toBe(state)),
    async fill(name: string, ...days: string[]) {
      // The form appears only once the bid has been answered.
      await vi.waitFor(() => expect(page.querySelector('form')).not.toBeNull());
      const field = page.querySelector<HTMLInputElement>('sv-field input')!;
      field.value = name;
      // Setting the value from code fires no event, so the form wouldn't notice the name without
      // this one.
      field.dispatchEvent(new Event('input'));
      for (const day of days) page.querySelector<HTMLElement>(`input[aria-label=${day}]`)!.click();
    },
    create: () => page.querySelector<HTMLElement>('button[matButton]')!.click(),
  };
}

// Keeps a dialog that a test has left open from being found by the next one.
afterEach(() => TestBed.inject(DialogOpener).dismissAll());

it('makes one ticket template on two taps, and hands it to the proposal', async () => {
  const screen = await open('ticket');
  await screen.answer('/Janitorial/Report/getBidForTemplateCreate', bid);
  await screen.fill('Nightly');
  screen.create();
  // No day is picked while frequency 1 needs one, so the form stops before any save.
  await shownDialog('Select (1) days');
  await press('OK');
  await screen.fill('Nightly', 'Monday');
  screen.create();
  // Lands while the first run still waits for the category, and must not start a second one.
  screen.create();
  await screen.answer('/getCategoryIdByName', '31');
  const { data } = await screen.answer('/Tickets/TicketTemplate/createFromBid', '900');
  // Monday alone is the mask 32, at the second place as the week starts on Sunday.
  expect(data).toMatchObject({
    reportId: '501',
    name: 'Nightly',
    customerBuildingId: null,
    categoryId: '31',
    extendedData: '{"scheduledDays":32,"frequencyid":"1"}',
    days: ['', 32, '', '', '', '', ''],
  });
  const session = await sent(screen.http, '/session.php');
  expect(session.request.body).toContain('"selectedTicketId":"900"');
  // The session is only one of two ways to hand over the id. Its failure must not keep the
  // proposal from opening with the id as a parameter.
  session.flush('', { status: 500, statusText: 'Broken' });
  await screen.arrivesAt('member.bids.bid.proposal');
  expect(screen.router.params['newTicketTemplateId']).toBe('900');
});

it('makes one template, though the proposal opens only at the second tap', async () => {
  const screen = await open('inspection');
  // Replaces the router's own handling, as the failed transition below is intended.
  screen.router.defaultErrorHandler(() => undefined);
  // The error a browser gives when the code of a lazily loaded screen can't be fetched.
  const notFetched = () => Promise.reject(new TypeError('Failed to fetch dynamically imported module'));
  const proposal = { to: 'member.bids.bid.proposal' };
  // The limit of one lets the second attempt through.
  TestBed.inject(TransitionService).onStart(proposal, notFetched, { invokeLimit: 1 });
  await screen.answer('/Janitorial/Report/getBidForTemplateCreate', bid);
  await screen.fill('Walk-through');
  screen.create();
  await screen.answer('/Davudorer/InspectionTemplates/createTemplate', '900');
  await screen.answer('/session.php', '');
  // The first run has to be over, or the second tap would be ignored as a double one.
  await vi.waitFor(() => expect(TestBed.inject(ScreenSave).busy()).toBe(false));
  expect(screen.router.current.name).toBe('member.sample');
  // Goes on with the template already made: the next request is the session's, not another
  // createTemplate.
  screen.create();
  await screen.answer('/session.php', '');
  await screen.arrivesAt('member.bids.bid.proposal');
  expect(screen.router.params['newInspectionTemplateId']).toBe('900');
});

it('says that an inspection template failed, and goes back without one', async () => {
  // Keeps the expected error out of the test output and records it for the check below.
  const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  // This page leads back to the combined proposal, where the other tests return to that of the
  // bid.
  const screen = await open('inspection', { ...janitorial, page: 'combinedBid' });
  await screen.answer('/Janitorial/Report/getBidForTemplateCreate', bid);
  await screen.fill('Walk-through');
  screen.create();
  const request = await sent(screen.http, '/Davudorer/InspectionTemplates/createTemplate');
  request.flush('{}', { status: 500, statusText: 'Broken' });
  await shownDialog('Failed to create template');
  await press('OK');
  await screen.arrivesAt('member.combined.proposal');
  // The user still gets back to the proposal, which is handed no id.
  expect(screen.router.params['newInspectionTemplateId']).toBeNull();
  expect(log).toHaveBeenCalledWith('Error: Failed to create inspection template');
  log.mockRestore();
});

it('needs a janitorial bid of the user', async () => {
  // Differs from the accepted module only in its small first letter, so the comparison is by exact
  // case. The user is told and sent home, without a reply for a bid being needed.
  const other = await open('ticket', { ...janitorial, module: 'janitorial' });
  await shownDialog('Error loading create data');
  await press('OK');
  await other.arrivesAt('member.home');
});
