/*
 * Tests the form of a single building, reached in two ways. The first group signs in on the phone
 * and starts from a customer's three buildings. The second signs in on the web site, and
 * comeFromBid plants a way back through a bid before the form opens. Both fill in and save through
 * the form helper, then compare the page with what form.stored returns; expectOffer checks that a
 * new record is offered to the bid.
 */
import type { Page } from '@playwright/test';
import { activeBid, demoBids } from '../bids/support/demoBids.ts';
import { store } from '../support/screens.ts';
import { expect, test } from './support/customerForm.ts';

/**
 * The heading and the text below it may be parted by a line break or by nothing, which the pattern
 * allows for.
 */
const followUps = /Will Not Update Currently\s*Scheduled Follow-ups/;

test.describe("from a customer's list of buildings", () => {
  test.beforeEach(async ({ phone, form }) => {
    await phone.signIn();
    await form.open('Harbor Dental');
    await form.button('Buildings').click();
    // Not those of customers 112 and 120.
    await expect(form.buildings).toHaveText([/Harbor Dental/, /Laboratory/, /North Clinic/]);
  });

  test('a building is added with its photo, renamed and deleted', async ({ form }) => {
    await form.button('Add Building').click();
    // The first Add comes without a name and must be refused, leaving the form open to be filled.
    await form.button('Add').click();
    await form.answer('Enter a Building Name');
    await form.fill({ Building: 'Annex', City: 'Salem' });
    // The building doesn't exist yet, so the form has to hold the photo until Add.
    await form.addPhoto();
    await expect(form.photo).toBeVisible();
    await form.button('Add').click();
    await expect(form.buildings).toHaveCount(4);
    await expect
      .poll(() => form.stored('Annex'))
      .toMatchObject([{ id: '12', city: 'Salem', phone2Type: '5', hasPhoto: '1' }]);

    await form.button('Open Annex').click();
    await form.fill({ Building: 'Pavilion' });
    // The new name is not saved yet and must outlast the visit to the photo.
    await form.photo.click();
    await form.button('Back').click();
    await expect(form.field('Building')).toHaveValue('Pavilion');
    await form.button('Expand notes').click();
    await expect(form.header).toContainText('Notes');
    await form.field('Notes').fill('Side door');
    // Save on the notes screen stores the whole building: the new name and the notes arrive
    // together, with no second Save on the form.
    await form.button('Save').click();
    await expect(form.buildings.last()).toContainText('Pavilion');
    expect(await form.stored('Pavilion')).toMatchObject([{ notes: 'Side door', hasPhoto: '1' }]);

    await form.button('Open Pavilion').click();
    // The customer's page has a Delete of its own, so the building's form must be up before the
    // click.
    await expect(form.field('Building')).toBeVisible();
    await form.button('Delete').click();
    await form.answer('Delete Building?');
    await expect(form.buildings).toHaveCount(3);
  });

  test('a building in use warns of its follow-ups and stays', async ({ form }) => {
    // It has the same number as its customer.
    await form.button('Open North Clinic').click();
    // The customer has a photo and this building has none, so Add Photo proves that the building's
    // form is showing.
    await expect(form.button('Add Photo')).toBeVisible();
    await form.button('Delete').click();
    await form.answer('must be deleted first');

    await form.button('Expand notes').click();
    await expect(form.header).toContainText('Notes');
    await form.field('Notes').fill('Never mind');
    // Cancel drops only the notes; the stored building must have no notes property at the end.
    await form.button('Cancel').click();
    await form.fill({ 'Last Name': 'Okafor' });
    // A look at the photo doesn't make the edit count as saved.
    await form.addPhoto();
    await form.photo.click();
    await form.button('Back').click();
    await form.button('Save').click();
    await form.answer(followUps);
    await expect(form.buildings.last()).toContainText('Okafor');
    const clinic = await form.stored('North Clinic');
    expect(clinic).toMatchObject([{ lastName: 'Okafor' }]);
    expect(clinic[0]).not.toHaveProperty('notes');
    // Customer and building share the number 12, so a save sent to the wrong one would replace
    // Wong here. A prospect is also called Harbor Dental, hence the search for one match among
    // several.
    expect(await form.stored('Harbor Dental')).toContainEqual(
      expect.objectContaining({ id: '12', lastName: 'Wong' }),
    );
  });
});

test.describe('from a bid, on the web site', () => {
  const bid = { name: 'member.bids.bid.info', params: {} };
  const home = { name: 'member.home', params: {} };

  /** Lays a way back that ends in the screen, and takes it: a viewer without its picture goes back by itself. */
  async function comeFromBid(page: Page, name: string, params: object): Promise<void> {
    // The oldest screen comes first, so going back from the viewer reaches the last entry, and
    // going back from there reaches the bid.
    const history = JSON.stringify([home, bid, { name, params }]);
    await store({ page }, { history, ...activeBid(demoBids.janitorial) });
    const address = page.url().replace(/#.*/, '#/member/imageView');
    // Changing only the part after # would not load the page again. Leaving it first makes the app
    // start afresh and read the stored history.
    await page.goto('about:blank');
    await page.goto(address);
  }

  /** The bid asks whether it shall move to the new record, and its way back holds neither form. */
  async function expectOffer(page: Page, name: string): Promise<void> {
    await expect(page.getByRole('dialog')).toContainText(new RegExp(`Will re-assign this bid to\\s*${name}`));
    // Only home is left, so going back after the offer can't reopen a form that has already been
    // used.
    expect(await page.evaluate(() => JSON.parse(localStorage.getItem('history')!) as unknown)).toEqual([
      home,
    ]);
  }

  test.beforeEach(async ({ phone, page, site }) => {
    await page.goto(`${site.url}/Mobile/`);
    await phone.typeSignIn('master', 'clean123');
    // The sign-in must be finished before comeFromBid leaves the page.
    await phone.page.getByRole('button', { name: 'Menu' }).waitFor();
  });

  test("a maid's new building starts with home phones, and the bid takes it", async ({ form, page }) => {
    // The stored bid is the same in each of these tests; fromModule is what names the maid's
    // trade.
    const params = {
      type: 'Add',
      title: 'Harbor Dental',
      building: { customerId: '12' },
      fromModule: 'Maid',
    };
    await comeFromBid(page, 'member.customers.customer.building', params);
    await expect(page.getByRole('button', { name: /^Phone . type/ })).toHaveText(['Home', 'Mobile', 'Other']);
    await form.button('Add Photo').click();
    // The web site can't take a photo, and the refusal must leave the form usable.
    await form.answer('Only available on Mobile');
    await form.fill({ Building: 'Cottage' });
    await form.button('Add').click();
    await expectOffer(page, 'Cottage');
  });

  test('the bid takes a new prospect', async ({ form, page }) => {
    await comeFromBid(page, 'member.prospects.create', { fromModule: 'Maid' });
    await form.fill({ Prospect: 'Ivy House' });
    await form.button('Add').click();
    await expectOffer(page, 'Ivy House');
    expect(await form.stored('Ivy House')).toMatchObject([{ phone1Type: '6' }]);
  });

  test("the customer's own building is saved as the customer", async ({ form, page }) => {
    // A buildingId of null marks the customer itself. North Clinic also bears the number 12, so
    // the last check makes sure that it was not renamed instead.
    const building = { id: '12', buildingId: null, name: 'Harbor Dental' };
    await comeFromBid(page, 'member.customers.customer.building', { type: 'Save', building });
    await expect(form.photo).toBeVisible();
    await form.fill({ Customer: 'Harbor Smiles' });
    await form.button('Save').click();
    await form.answer(followUps);
    // An existing record goes back to the bid without the offer that a new one brings.
    await expect(page).toHaveURL(/bids\/bid\/info/);
    expect(await form.stored('Harbor Smiles')).toMatchObject([{ id: '12', buildingId: null }]);
    expect(await form.stored('North Clinic')).toHaveLength(1);
  });
});
