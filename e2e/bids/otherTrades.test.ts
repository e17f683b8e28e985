/*
 * Takes a bid of each of seven trades from the creation form to its measurements, then reloads and
 * expects the same again. The table of trades holds what differs: the steps for the form, the
 * fields of the stored record, the work listed on the Info tab and the way of measuring. A single
 * test body runs through every row, always for the same customer building. Five trades share the
 * measuring by areas, while moving and window bids have their own.
 */
import { expect, test, type Phone } from '../support/app.ts';
import { fill, inTurn, tap, type Step } from '../tour/steps.ts';
import { bidTab } from './support/demoBids.ts';
import { measuring } from './support/measuring.ts';
import { expectBid, forCustomer, onServer, pick, startNewBid, tick } from './support/newBids.ts';

/**
 * How a trade is measured. A new trade needs one of these and a row in the table.
 */
interface Measuring {
  tab: string;
  /**
   * Fills in the express form without sending it; the test taps Enter afterwards.
   */
  enter: Step;
  /**
   * Runs before and after the reload, so it may rest only on what the bid's tab shows, not on the
   * express form.
   */
  expectFootage: (phone: Phone) => Promise<void>;
}

/**
 * The two shares make up 100 percent. Of 1200 sq ft the first area gets 75 percent, which is 900,
 * and the second the other 300.
 */
const areas = (first: string, second: string): Measuring => ({
  tab: 'Areas',
  enter: inTurn(fill({ [`${first}, percent`]: '75', [`${second}, percent`]: '25' }), ({ page }) =>
    page.getByLabel('Total').fill('1200'),
  ),
  async expectFootage(phone) {
    await expect(measuring(phone).total).toHaveText('Total 1200 sq ft');
    await expect(phone.page.locator('sv-areas li').filter({ hasText: first })).toContainText('900 sq ft');
  },
});

const layouts: Measuring = {
  tab: 'Layouts',
  async enter({ page }) {
    // The inputs are taken by position, because two of the three layouts are called Studio and a
    // name would not tell them apart.
    const entries = page.locator('sv-express-row input');
    for (const [at, sqft] of ['450', '800', '470'].entries()) await entries.nth(at).fill(sqft);
  },
  // The order matters: 450 and 470 must each stay with their own Studio, before and after the 2
  // Bed.
  expectFootage: ({ page }) =>
    expect(page.locator('sv-areas li')).toContainText([/Studio.*450/, /2 Bed.*800/, /Studio.*470/]),
};

const panes: Measuring = {
  tab: 'Panes',
  enter: fill({ '1st Floor, Standard, Panes': '14', '2nd Floor, French Pane, Panes': '6' }),
  // Entered by floor, but summed by type: 14 standard, no sliding and 6 French panes, then no
  // screens, grids or HWD.
  expectFootage: ({ page }) =>
    expect(page.locator('sv-panes sv-pane-totals dd')).toHaveText(['14', '0', '6', '0', '0', '0'], {
      timeout: 15_000,
    }),
};

const residential: Step = ({ page }) => page.getByRole('radio', { name: 'Residential' }).check();
const addLayout = (name: string) => inTurn(pick('Layout', name), tap('Add'));
/**
 * Two layouts may share the name. From 2 Bed, Studio, 2 Bed, Studio the first 2 Bed goes, which
 * leaves the Studio, 2 Bed, Studio that the table lists.
 */
const deleteLayout =
  (name: string): Step =>
  async (phone) => {
    await tap(`Delete ${name}`)(phone);
    await measuring(phone).confirm('Are you sure you want to delete this layout?');
  };

// prettier-ignore
const trades: { menu: string; slot: string; address: string; form: Step[]; record: object; listed: string[]; measuring: Measuring }[] = [
  { menu: 'Maid', slot: 'maid', address: '/Maid/Report',
    form: [pick('Type', 'House'), pick('Beds', '3'), pick('Baths', '2 1/2'), tick('Maid Service'), tick('Bi-Weekly'), tick('Deep Cleaning')],
    record: { buildingType_id: '21', bedrooms: '3', bathrooms: '2.5' },
    listed: ['Maid Service', 'Deep Cleaning'], measuring: areas('Bedrooms', 'Bathrooms') },
  { menu: 'Carpet', slot: 'carpet', address: '/Carpet/Report',
    form: [residential, pick('Type', 'Apartment'), tick('Encapsulation', 'Monthly'), tick('Carpet Protector', 'Yearly')],
    record: { buildingType_id: '22' },
    listed: ['Encapsulation Monthly', 'Carpet Protector Yearly'], measuring: areas('Bedrooms', 'Living Room') },
  { menu: 'Tile', slot: 'tile', address: '/Tile/Report',
    form: [pick('Type', 'Medical / Dental Office'), tick('Ceramic Tile & Grout', 'Quarterly'), tick('Include Sealing')],
    record: { buildingType_id: '2' },
    listed: ['Ceramic Tile & Grout Quarterly', 'Grout Sealing Quarterly'], measuring: areas('Hallways', 'Restrooms') },
  { menu: 'Construction', slot: 'construction', address: '/Construction/Report',
    form: [pick('Type', 'Office Building'), tick('Rough Clean'), tick('Touch-up Clean')],
    record: { buildingType_id: '1' },
    listed: ['Rough Clean', 'Touch-up Clean'], measuring: areas('Hallways', 'Restrooms') },
  { menu: 'Disinfecting', slot: 'disinfecting', address: '/Janitorial/DisinfectBid',
    form: [pick('Type', 'Medical / Dental Office'), tick('Fogger')],
    record: { buildingTypeId: '2' },
    listed: ['Fogger'], measuring: areas('Exam Rooms', 'Waiting Room') },
  { menu: 'Move In/Out', slot: 'moving', address: '/Moving/Report',
    form: [pick('Type', 'Apartment'), ...['2 Bed / 1 Bath', 'Studio', '2 Bed / 1 Bath', 'Studio'].map(addLayout), deleteLayout('2 Bed / 1 Bath')],
    record: { buildingType_id: '22' },
    listed: ['Studio', '2 Bed / 1 Bath', 'Studio'], measuring: layouts },
  { menu: 'Window', slot: 'window', address: '/Window/Report',
    form: [residential, tick('Outside Only', 'Quarterly'), tick('Gutters', 'Yearly')],
    record: { isCommercial: '0' },
    listed: [], measuring: panes },
];

// The row's measuring is renamed here, because the imported function of that name is needed in the
// test.
for (const { menu, slot, address, form, record, listed, measuring: measure } of trades) {
  test(`a ${menu} bid goes from creation to footage, and is the same after a reload`, async ({
    phone,
    page,
  }) => {
    // The form makes this name from the chosen building and its customer; no row fills in a name.
    const name = 'North Clinic (Harbor Dental)';
    await phone.signIn();
    await inTurn(startNewBid(menu), forCustomer(/North Clinic/), ...form, tap('Create'))(phone);
    await expectBid(phone, name);

    await bidTab(phone, measure.tab).click();
    await inTurn(tap('Express'), measure.enter)(phone);
    await measuring(phone).tapHeader('Enter');
    await measure.expectFootage(phone);

    await page.reload();
    await measure.expectFootage(phone);
    await bidTab(phone, 'Info').click();
    await expectBid(phone, name);
    // The list must match in number and order. For the window bid it is empty, so no work may be
    // listed at all.
    await expect(page.locator('sv-bid-facts .work')).toHaveText(listed);
    // Other fields of the record are ignored, but those named must match in type too: the values
    // are strings, so 2 1/2 baths are stored as '2.5'.
    expect(await onServer(phone, slot, address)).toMatchObject({
      ...record,
      customerId: '12',
      customerBuildingId: '12',
      userAccessId: '61',
    });
  });
}
