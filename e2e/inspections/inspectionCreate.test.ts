/*
 * Makes an inspection from a template on the phone, then tries a place that has none, then filters
 * the list without a signal. The first test sends one filled form through a lost connection, a cut
 * request and a double tap, and counts the rows only afterwards, so that one count covers all
 * three. The second adds its customer through the server's API and does the rest on the screen.
 * The third narrows one list step by step, and each filter builds on the one before.
 */
import { Client } from '../../server/testing/client.ts';
import { openRecord } from '../customers/support/customerList.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { expectScreen } from '../support/screens.ts';
import { button, choose, listedNames, listedRow } from '../tickets/support/ticketList.ts';

/**
 * Typing the name narrows the options, and the exact match keeps a longer name that contains it
 * from being taken.
 */
async function pickCustomer({ page }: Phone, name: string) {
  await page.getByText('Select...').click();
  await page.getByRole('combobox').fill(name);
  await page.getByRole('option', { name, exact: true }).click();
}

test('an inspection is made from a template, once, and only with a signal', async ({ phone, page, site }) => {
  await phone.signIn();
  await phone.openFromMenu('Inspections');
  await button(phone, 'Add').click();
  await pickCustomer(phone, 'Harbor Dental');
  await expect(page.getByText('Harbor Dental | Monthly')).toBeVisible();
  await page.getByText('After a leak or a storm').click();
  await page.getByLabel('Inspection', { exact: true }).fill('Burst pipe');

  // The form is filled just once. It has to keep its customer, template and name through this
  // refusal and the next one, as the later taps on Create fill nothing in again.
  await page.context().setOffline(true);
  await button(phone, 'Create').click();
  await expect(page.getByText('Need internet connection')).toBeVisible();
  await button(phone, 'OK').click();
  await phone.findSignal();

  // The fault is used up by one request, so the first Create ends in the message and the next one
  // gets through.
  await site.server.add({ address: 'createInspectionFromTemplate', effect: 'cut', times: 1 });
  await button(phone, 'Create').click();
  await expect(page.getByText('The inspection could not be created. Please try again.')).toBeVisible();
  await button(phone, 'OK').click();
  await button(phone, 'Create').dblclick();
  await expectScreen(phone, '/member/inspections/detail/info');
  await button(phone, 'Back').click();

  await choose(phone, 'Status', 'Today');
  // A row left by the cut request, or a second one from the double tap, would make this 2.
  await expect(listedRow(phone, 'Burst pipe')).toHaveCount(1);
  await phone.loseSignal();
  await button(phone, 'Add').click();
  await expect(page.getByText('Need internet connection')).toBeVisible();
});

test('a place without templates is named as it is written', async ({ phone, page, site }) => {
  const client = new Client(site.url);
  await client.signIn('master');
  // The angle brackets are the point of the name: put into the message as markup, `<B>` would
  // vanish from the text that is checked below.
  const lot = { name: 'Lot <B>', isActive: '1', isProspect: '0', isCommercial: '1' };
  await client.api('/Janitorial/Customer', lot);
  await phone.signIn();
  await openRecord(phone, 'Lot <B>');
  await button(phone, 'Inspect').click();
  await expect(page.getByText('No results found')).toBeVisible();
  // It has no other building, so there is nothing to choose.
  await button(phone, 'Add').click();
  await expect(page.getByText('No templates for this Lot <B> building')).toBeVisible();
  await button(phone, 'OK').click();
  await expectScreen(phone, '/member/customers/inspections/list');
});

test('without a signal the types show what the server would', async ({ phone }) => {
  await phone.signIn();
  await phone.openFromMenu('Inspections');
  await choose(phone, 'Type', 'Internal');
  await expect(listedNames(phone)).toHaveText([
    'First look at the new client',
    'Training round',
    'Training round',
  ]);
  await phone.loseSignal();
  // Type is still Internal here, so both filters apply: of the three names above, the first look
  // drops out and the two training rounds stay.
  await choose(phone, 'Status', 'Completed');
  await expect(listedNames(phone)).toHaveText(['Training round', 'Training round']);
  // The middle part takes ten digits or slashes, as in 05/14/2030.
  await expect(listedRow(phone, 'Training round').first()).toContainText(/i \| [\d/]{10} \| \d+/);
  await choose(phone, 'Type', 'Standard');
  await expect(listedRow(phone, 'Quarterly walk-through')).toContainText('82%');
});
