/*
 * Runs the change-customer dialog inside the started app, with the list request answered by hand.
 * The helper open starts the app, opens the dialog, sends the first answer and returns the result
 * promise, along with a function for answering again. The tests then work the dialog as a user
 * would and check what the promise gives: a row, null, or undefined after leaving for the creation
 * screen.
 */
import { TestBed } from '@angular/core/testing';
import { StateRegistry } from '@uirouter/angular';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { press, shownDialog } from '@/testing/dialogs';
import type { ChangeCustomerData } from './changeCustomer';
import { ChangeCustomerDialog } from './changeCustomerDialog';

const row = (id: string, name: string, isProspect = '0') => ({
  id,
  buildingId: null,
  buildingName: name,
  displayName: name,
  isProspect,
  isActive: '1',
  isCommercial: '1',
});
/**
 * Two customers and a prospect. "12" is also the end of "112", so a loose match on the id would
 * show, and the name with "&" and "<" must appear exactly as written.
 */
const rows = [row('112', 'Apex'), row('12', 'R&D <North>'), row('131', 'Brewery', '1')];

async function open(data: Partial<ChangeCustomerData>, status = 200) {
  // Both stubs must be in place before the app starts and the dialog opens. They report no match
  // and no change of size.
  vi.stubGlobal('matchMedia', () => ({ matches: false, addListener() {}, removeListener() {} }));
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  const { http, router } = await startApp();
  const usual = { showProspect: true, isCustomer: true, linkId: null, fromModule: 'Tile' };
  const { result } = TestBed.inject(ChangeCustomerDialog).open({ ...usual, ...data });
  const dialog = await shownDialog('Select...');
  // Waits for the list request before replying, so a test can call it again for a retry.
  const answer = async (status: number) => {
    const list = await sent(http, 'getCustomerBuildingsForUser');
    list.flush(JSON.stringify({ data: rows }), { status, statusText: 'Reply' });
  };
  await answer(status);
  return { result, dialog, router, answer };
}

/** Opens the drop-down, which must offer just these lines, and taps one. */
async function pick(dialog: HTMLElement, offered: string[], text: string) {
  dialog.querySelector<HTMLElement>('[aria-haspopup]')?.click();
  const options = () => [...document.querySelectorAll<HTMLElement>('[role="option"]')];
  // The options appear some time after the click, so the check is repeated until they match in
  // text and order.
  await vi.waitFor(() => expect(options().map((option) => option.textContent.trim())).toEqual(offered));
  options()[offered.indexOf(text)].click();
}

const offButtons = (dialog: HTMLElement) =>
  [...dialog.querySelectorAll(':disabled')].map(({ textContent }) => textContent.trim());

afterEach(() => vi.unstubAllGlobals());

it('starts with the linked customer chosen, and keeps it while the prospects are on show', async () => {
  // linkId is a number while the rows have text ids; 12 must still find "12".
  const { result, dialog } = await open({ linkId: 12 });
  await shownDialog('Will re-assign this bid toR&D <North>');
  // The first radio button is the one for prospects. Switching to them must not clear the chosen
  // customer.
  dialog.querySelector<HTMLElement>('input[type="radio"]')?.click();
  await press('Save');
  expect(await result).toEqual(rows[1]);
});

it('offers customers alone to a ticket, and gives nothing on "Cancel" after a pick', async () => {
  const { result, dialog } = await open({ showProspect: false });
  expect(dialog.querySelector('input[type="radio"]')).toBeNull();
  // The reply still contains the prospect "Brewery"; the dialog itself has to leave it out.
  await pick(dialog, ['+ New Customer', 'Apex', 'R&D <North>'], 'Apex');
  await shownDialog('toApex');
  await press('Cancel');
  expect(await result).toBeNull();
});

it('gives null on "Save" without a choice', async () => {
  const { result, dialog } = await open({});
  // "Save" is disabled until the list has arrived, so pressing it earlier would prove nothing.
  await vi.waitFor(() => expect(offButtons(dialog)).toEqual([]));
  await press('Save');
  expect(await result).toBeNull();
});

it('has no "Save" before its list is there, and can read one again that has failed', async () => {
  const { result, dialog, answer } = await open({ linkId: 12 }, 500);
  await shownDialog("couldn't be loaded");
  expect(offButtons(dialog)).toEqual(['Save']);
  dialog.querySelector<HTMLElement>('[role="alert"] button')?.click();
  await vi.waitFor(() => expect(dialog.textContent).not.toContain("couldn't be loaded"));
  // The error has gone but the second request is still open, so "Save" must stay off until it is
  // answered.
  expect(offButtons(dialog)).toEqual(['Save']);
  await answer(200);
  await shownDialog('R&D <North>');
  await press('Save');
  expect(await result).toEqual(rows[1]);
});

it('leads to a new record of the kind on show', async () => {
  const { result, dialog, router } = await open({});
  const states = TestBed.inject(StateRegistry);
  states.register({ name: 'member.prospects' });
  // Declares both params, since the router passes on only those a state declares.
  states.register({ name: 'member.prospects.create', params: { fromState: null, fromModule: null } });
  dialog.querySelector<HTMLElement>('input[type="radio"]')?.click();
  await pick(dialog, ['+ New Prospect', 'Brewery'], '+ New Prospect');
  // Undefined, not null, tells the caller that the user left to create a record.
  expect(await result).toBeUndefined();
  await vi.waitFor(() => expect(router.params).toMatchObject({ fromState: 'bidInfo', fromModule: 'Tile' }));
  expect(router.current.name).toBe('member.prospects.create');
});
