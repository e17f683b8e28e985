/*
 * Checks the price of the demo janitorial bid as a phone shows it, through edits, failed saves, a
 * lost signal and the sync after it. The tests sign in, open the bid and compare one output with
 * exact amounts, which rest on the demo data. Along the way the server helper is told which
 * requests to fail, and it also lists those that arrived. A second client stands for a desk that
 * writes to the same record while the phone is offline.
 */
import { Client } from '../../server/testing/client.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { bidTab, demoBids, openBid } from './support/demoBids.ts';
import { options } from './support/options.ts';

const price = ({ page }: Phone) => page.locator('.price output');

test('a changed price is saved once, also after a failure, and is there again later', async ({
  phone,
  page,
  site,
}) => {
  const { tap, fill, confirm, tapHeader, tapInDialog, saved } = options(phone);
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'price.janitorial');
  await expect(price(phone)).toHaveText('$1,809.93/mo');

  // Two cleaners: 1.5 hours at 22.00 and 1 hour at 17.00.
  await tap('Average Wage');
  await fill({ 'Wage of cleaner 1': '22', 'Hours per day of cleaner 1': '1.5', 'Wage of cleaner 2': '17' });
  await tapInDialog('Use');
  await confirm('Hours must be the same as shown on Price Generator.');
  // Both cleaners' hours must add up to the hours of the bid: 1.5 + 1 = 2.5 is accepted, where the
  // sum before this was refused.
  await fill({ 'Hours per day of cleaner 2': '1' });
  await tapInDialog('Use');
  // The average is weighted by hours: (1.5 × 22 + 1 × 17) / 2.5 = 50 / 2.5 = 20.00. A plain mean
  // of the two wages would give 19.50.
  await expect(page.getByLabel('Wages', { exact: true })).toHaveValue('20.00');

  await fill({ Overhead: '30', 'Enter Price': '1800' });
  await tap('Recalculate');
  // The entered 1800 does not replace the calculated price; the two stand side by side, also after
  // the reload below.
  await expect(price(phone)).toHaveText('$1,759.01/mo');
  await expect(page.getByText('$33.21/hr')).toBeVisible();
  await tap('Reference');
  // The last test gets the same amount from the bid without these edits, so wage, overhead and
  // entered price don't reach the Reference price.
  await expect(price(phone)).toHaveText('$1,400.72/mo');
  await tap('Worksheet');

  await site.server.add({ address: '/Users_proposals/1', bodyHas: 'finalprice', effect: 'fail', times: 1 });
  await tapHeader('Save');
  await confirm('And Error Occured, Please Try Again');
  // A second save with nothing changed must leave the price as it is.
  for (let time = 0; time < 2; time++) {
    await tapHeader('Save');
    await saved();
    await expect(price(phone)).toHaveText('$1,759.01/mo');
  }
  // The reload drops what the page held in memory, so the values below must come from what was
  // stored.
  await page.reload();
  await expect(price(phone)).toHaveText('$1,759.01/mo');
  await expect(page.getByLabel('Enter Price')).toHaveValue('1800.00');
  const saves = (await site.server.arrivals()).filter(
    ({ method, url }) => method === 'POST' && /Users_proposals\/?\d*$/.test(url),
  );
  // One failed save and two good ones make three. The pattern above also lets an address without
  // an id through, so a save that made a new record would show up here.
  expect(saves.map(({ url }) => url)).toEqual(Array(3).fill('/api/Janitorial/Users_proposals/1'));
});

test('hours that are saved without a signal stay on show, and leave a price from a desk alone', async ({
  phone,
  site,
}) => {
  const { fill, tapHeader, saved } = options(phone);
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'price.janitorial');
  await expect(price(phone)).toBeVisible();
  // The signal goes only when the phone is idle, so that loading begun by opening the bid isn't
  // cut off halfway.
  await phone.untilIdle();
  await phone.loseSignal();
  await fill({ Hours: '3' });
  await tapHeader('Save');
  await saved();
  await expect(price(phone)).toHaveText('$2,074.31/mo');
  await bidTab(phone, 'Info').click();
  await expect(phone.page).toHaveURL(/bid\/info$/);
  await bidTab(phone, 'Price').click();
  // Changing tabs must not bring back $1,809.93, although the new hours have not reached the
  // server yet.
  await expect(price(phone)).toHaveText('$2,074.31/mo');

  const desk = new Client(site.url);
  await desk.signIn('admin');
  // The desk writes only the entered price, while the phone still has its hours to send. Neither
  // may undo the other: the field takes 2100.00, and the price keeps the three hours.
  await desk.api('/Janitorial/Users_proposals/1', { id: '1', finalprice: '2100.00' });
  await phone.findSignal();
  await expect(phone.page.getByLabel('Enter Price', { exact: true })).toHaveValue('2100.00');
  await expect(price(phone)).toHaveText('$2,074.31/mo');
});

test('a bid that gets another frequency without a signal is priced for it, and says what waits', async ({
  phone,
  page,
}) => {
  const { tapHeader, pick, confirm, saved } = options(phone);
  const notice = page.getByText('count here after the next sync');
  await phone.signIn();
  await openBid(phone, demoBids.janitorial);
  await bidTab(phone, 'Price').click();
  await expect(price(phone)).toHaveText('$1,809.93/mo');
  // A notice that isn't there counts as hidden too, so this means something only after the price
  // has shown.
  await expect(notice).toBeHidden();
  await phone.untilIdle();
  await phone.loseSignal();
  await bidTab(phone, 'Info').click();
  await pick('Frequency', 'One-Time');
  await confirm('All standard tasks will reflect new frequency');
  await tapHeader('Save');
  await saved();
  await bidTab(phone, 'Price').click();
  // A string must match the whole text, so this also proves that "/mo" is gone from a one-time
  // price.
  await expect(price(phone)).toHaveText('$85.75');
  await expect(notice).toBeVisible();
  // Finding the signal is passed in as a callback, which lets the wait begin before the sync that
  // it causes.
  await phone.untilSynced(() => phone.findSignal());
  await expect(notice).toBeHidden();
});

test('a price says what it lacks of the rooms that were entered with a signal', async ({
  phone,
  page,
  site,
}) => {
  const { tap, pick, saved } = options(phone);
  const notice = page.getByText('count here after the next sync');
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'price.janitorial');
  await tap('Reference');
  await expect(price(phone)).toHaveText('$1,400.72/mo');

  await openBid(phone, demoBids.janitorial, 'areasForm');
  await pick('Area', 'Hallways');
  await page.getByLabel('Sq Ft').pressSequentially('9000', { delay: 40 });
  await page.getByRole('radio', { name: 'wax', exact: true }).check();
  await tap('Enter');
  await saved();
  await expect(page.locator('sv-form-totals b')).toHaveText(['11,500', '9,300']);

  // The hours alone are as old as before.
  await site.server.add({ address: 'buildingHoursSummaryByReport', effect: 'fail' });
  await openBid(phone, demoBids.janitorial, 'price.janitorial');
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await phone.untilIdle();
  await phone.loseSignal();
  await tap('Try again');
  await tap('Reference');
  // The price is still that of the start, although 9,000 sq ft were added: it rests on the old
  // hours, and the notice has to say so.
  await expect(price(phone)).toHaveText('$1,400.72/mo');
  await expect(notice).toBeVisible();

  // The failure was added without a number of times, so it lasts until this reset. Without it the
  // hours could not be fetched in the sync either.
  await site.server.reset();
  await phone.untilSynced(() => phone.findSignal());
  await expect(notice).toBeHidden();
  await expect(price(phone)).not.toHaveText('$1,400.72/mo');
});
