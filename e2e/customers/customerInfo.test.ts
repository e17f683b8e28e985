/*
 * Tests the page of an existing customer or prospect: editing, renaming, changing its status, its
 * photo and its deletion. The owner's tests share a sign-in and mostly follow one pattern: change
 * a field, try to save or leave, answer the question, then compare the form with the stored
 * record. Faults on site.server and a lost signal show what is kept when a request can't succeed.
 * The last test signs in as a limited user, for whom the same page is read-only.
 */
import { store } from '../support/screens.ts';
import { expect, test } from './support/customerForm.ts';

/**
 * A deletion is refused with this text for customers and buildings alike, online and offline.
 */
const linked = 'Linked Bids, Tickets, Invoices, Timesheets & Inspections must be deleted first';
const followUps = /Will Not Update Currently\s*Scheduled Follow-ups/;

test.describe('the owner', () => {
  test.beforeEach(({ phone }) => phone.signIn());

  test('is asked about follow-ups only for what they carry, and cannot delete what is in use', async ({
    form,
  }) => {
    await form.open('Harbor Dental');
    // A title is not part of what follow-ups carry, so this save brings no question; the change of
    // name below does.
    await form.fill({ Title: 'Office manager' });
    await form.save();

    // One character too many: of 101 entered, 100 stay.
    await form.fill({ Customer: 'x'.repeat(101) });
    await expect(form.field('Customer')).toHaveValue('x'.repeat(100));
    await form.fill({ Customer: 'Harbor Smiles' });
    await form.button('Save').click();
    await form.answer(followUps, 'Cancel');
    // Cancel at the question must stop the save itself, so nothing is stored under the new name
    // yet.
    expect(await form.stored('Harbor Smiles')).toEqual([]);
    await form.button('Save').click();
    await form.answer(followUps);
    await form.sawSaveMark();
    await form.shows('Harbor Smiles');
    expect(await form.stored('Harbor Smiles')).toMatchObject([
      { id: '12', title: 'Office manager', hasPhoto: '1' },
    ]);

    await form.button('Delete').click();
    await form.answer(linked);
  });

  test('is asked before unsaved changes are lost, on every way out', async ({ form, site }) => {
    await form.open('Harbor Dental');
    await form.button('Buildings').click();
    await form.fill({ City: 'Salem' });
    // Each way out is answered with Go Back, so the same unsaved city is still there to trigger
    // the question for the next one.
    for (const way of ['Back', 'Bids', 'Expand notes', 'The building', 'Open Laboratory', 'Add Building']) {
      await form
        .button(way)
        .or(form.page.getByRole('tab', { name: way }))
        .click();
      await form.answer('Changes NOT Saved', 'Go Back');
    }

    // The fault has no count and lasts for the rest of the test, so leaving without saving is the
    // only way on.
    await site.server.add({ address: '/Customer/12', effect: 'fail' });
    await form.button('Save').click();
    await form.answer('could not be saved');
    await expect(form.field('City')).toHaveValue('Salem');
    await form.button('Back').click();
    await form.answer('Changes NOT Saved', "Don't Save");

    await form.pick('Harbor Dental');
    await form.fill({ City: 'Salem' });
    // Portland is the stored city. An edit that ends where it began is no change, and Back asks
    // nothing.
    await form.fill({ City: 'Portland' });
    await form.button('Back').click();
    await expect(form.button('New Customer')).toBeVisible();
  });

  test('follows a name in use to the record that has it, of either kind', async ({ form, page }) => {
    await form.open('Hilltop Fitness');
    await form.fill({ Customer: 'Hilltop Dental', City: 'Salem' });
    await form.button('Save').click();
    // The second argument names the button to press, here the one that leads to the other record.
    await form.answer(/Customer Name Already In Use\s*Hilltop/, 'Hilltop Dental');
    // Two questions follow each other: going to the other record is itself a way out, so the
    // unsaved city has to be settled first.
    await form.answer('Changes NOT Saved', 'Go Back');
    await expect(form.field('City')).toHaveValue('Salem');
    await form.button('Save').click();
    await form.answer('Customer Name Already In Use', 'Hilltop Dental');
    await form.answer('Changes NOT Saved', "Don't Save");
    // Portland in place of Salem shows that the typed city was dropped and not carried along.
    await expect(form.field('City')).toHaveValue('Portland');
    await form.shows('Hilltop Dental');

    await form.fill({ Customer: 'Tabor Yoga' });
    await form.button('Save').click();
    await form.answer('Customer Name Already In Use as a Prospect', 'Tabor Yoga');
    await form.answer('Changes NOT Saved', "Don't Save");
    await form.shows('Tabor Yoga', 'Prospect');
    // Opening a prospect must clear the stored customer, or the app would hold two records as the
    // current one.
    expect(await page.evaluate(() => localStorage.getItem('customer'))).toBeNull();
    expect(await form.stored('Hilltop Fitness')).toHaveLength(1);
  });

  test('makes a customer inactive, then a prospect, then a customer again', async ({ form, site }) => {
    const name = 'Maple Court Apartments';
    // Asks as the limited user, to see from the other side which buildings are granted.
    const grants = () => form.ask('limited', '/Janitorial/UserBuildingAccess/getBuildingsForUser');
    await form.open(name);
    await form.choose('Status', 'Inactive Customer');
    await form.save();
    // The limited user had access to this customer as well. Once it is inactive, only the grant
    // for customer 12 is left; the list must have exactly one entry.
    await expect.poll(grants).toMatchObject([{ customerId: '12' }]);

    await form.fill({ City: 'Salem' });
    await form.choose('Status', 'Active Prospect');
    await form.answer('Changes NOT Saved', 'Go Back');
    // The status must fall back when the change is called off, though the city stays typed and is
    // saved next.
    await expect(form.button('Status: Inactive')).toBeVisible();
    await form.save();

    await site.server.add({ address: '/Customer/112', times: 1, effect: 'fail' });
    await form.choose('Status', 'Active Prospect');
    await form.answer('could not be made a prospect');
    await expect(form.button('Status: Inactive')).toBeVisible();

    await form.choose('Status', 'Active Prospect');
    await form.shows(name, 'Prospect');
    // The customer was inactive, yet the prospect made from it is active.
    expect(await form.stored(name)).toMatchObject([{ isProspect: '1', isActive: '1', city: 'Salem' }]);
    // One request in total: the attempt that failed above must not have moved the links.
    expect(await form.sentTo('/updateLinkReferences')).toEqual([{ linkId: '112' }]);

    // A prospect's buildings open in the customer's frame, and lead back.
    await form.button('Buildings').click();
    await form.button('Open House B').click();
    await form.button('Cancel').click();
    await form.shows(name, 'Prospect');

    await form.choose('Status', 'Active Customer');
    await form.shows(name);
  });

  test('adds a photo beside unsaved edits, at the second try, and removes it', async ({ form, site }) => {
    await form.open('Hilltop Fitness');
    await form.fill({ City: 'Salem' });
    // Only the first upload fails. The second must follow by itself, as the test adds the photo
    // just once.
    await site.server.add({ address: '/saveImage.php', times: 1, effect: 'fail' });
    await form.addPhoto();
    await expect(form.photo).toBeVisible();
    // The photo is stored at once and must not take the unsaved city with it.
    expect(await form.stored('Hilltop Fitness')).toMatchObject([{ hasPhoto: '1', city: 'Portland' }]);
    await form.save();
    // The later save must in turn leave the photo's mark in place.
    expect(await form.stored('Hilltop Fitness')).toMatchObject([{ hasPhoto: '1', city: 'Salem' }]);

    await form.photo.click();
    await form.header.getByRole('button', { name: 'Delete' }).click();
    await form.answer('Remove Photo?');
    await expect(form.button('Add Photo')).toBeVisible();
    // photoNum is 1 though the photo is gone, so only hasPhoto tells whether there is one.
    expect(await form.stored('Hilltop Fitness')).toMatchObject([{ hasPhoto: '0', photoNum: '1' }]);
  });

  test('edits and renames offline, and the server ends up with the same, once', async ({ form, phone }) => {
    const name = 'maple court apartments II';
    await form.open('Maple Court Apartments');
    await form.fill({ Title: 'Saved online' });
    await form.save();
    await phone.loseSignal();
    // Leaving and coming back makes the form load from what the phone holds, without the server.
    await form.button('Back').click();
    await form.pick('Maple Court Apartments');

    await form.fill({ Customer: 'Hilltop Fitness' });
    // Without a signal, the need for a connection is reported ahead of the unsaved name.
    await form.choose('Status', 'Active Prospect');
    await form.answer('Need internet connection');
    await expect(form.button('Status: Active')).toBeVisible();
    await form.button('Add Photo').click();
    await form.answer('Need internet connection');
    // The name is compared with the records on the phone, so a duplicate is refused offline too.
    await form.button('Save').click();
    await form.answer('Customer Name Already In Use');

    // The address is added to the one already there; the stored value at the end holds both.
    await form.fill({ Customer: name, Alarm: '4711', Email: 'new@maple.example' });
    await form.save();
    await form.button('Expand notes').click();
    await expect(form.header).toContainText('Notes');
    await form.field('Notes').fill('Ring twice');
    await form.button('Save').click();
    await form.shows(name);

    await form.button('Buildings').click();
    await form.button('Add Building').click();
    await form.answer('Need internet connection');
    await form.button('Open House C').click();
    await form.fill({ Building: 'House D', 'Phone 2': '555 0123' });
    // Whether the building is in use must be known offline as well.
    await form.button('Delete').click();
    await form.answer(linked);
    await form.button('Save').click();
    // The customer itself comes first among its buildings and already shows its new name.
    await expect(form.buildings).toContainText([name, 'House B', 'House D']);

    await form.button('Back').click();
    await form.pick(name);
    await expect(form.field('Title')).toHaveValue('Saved online');
    await expect(form.field('Alarm')).toHaveValue('4711');
    await expect(form.field('Notes')).toHaveText('Ring twice');
    // The server knows nothing of the new name yet; the edits wait on the phone.
    expect(await form.stored(name)).toEqual([]);

    await phone.findSignal();
    // House D was saved last. Once it has arrived, the customer's earlier edits must be there too,
    // so they are read without polling.
    await expect.poll(() => form.stored('House D')).toMatchObject([{ id: '112', phone2: '555 0123' }]);
    expect(await form.stored(name)).toMatchObject([
      {
        id: '112',
        title: 'Saved online',
        alarm: '4711',
        notes: 'Ring twice',
        isCommercial: '0',
        email: 'office@maplecourtapartments.example,new@maple.example',
      },
    ]);
    await expect(form.dialog).toHaveCount(0);
    // One save with a signal, then the form and the notes without: three requests, none sent
    // twice.
    expect(await form.sentTo('/Customer/112')).toHaveLength(3);
    expect(await form.sentTo('/CustomerBuilding/15')).toHaveLength(1);
  });

  test('finds the customer that only the web site knows, and is told when it cannot be loaded', async ({
    form,
    page,
    site,
  }) => {
    await form.open('Harbor Dental');
    await form.button('Expand notes').click();
    await expect(form.header).toContainText('Notes');
    // With the app's own note of the customer gone, the way back has to learn from the web site
    // which one was open.
    await store({ page }, { customer: null });
    await site.server.add({ address: '/getCustomerBuildingsForUser', times: 1, effect: 'fail' });
    await form.button('Cancel').click();
    await form.button('Try again').click();
    await form.shows('Harbor Dental');
  });
});

test('a limited user sees only granted buildings, also offline, and changes nothing', async ({
  form,
  phone,
}) => {
  await phone.signIn('limited');
  await form.open('Harbor Dental');
  await form.button('Buildings').click();
  await expect(form.buildings).toHaveCount(1);
  await expect(form.field('Customer')).not.toBeEditable();
  // Notes is an editable element and not an input, so the attribute is checked.
  await expect(form.field('Notes')).toHaveAttribute('contenteditable', 'false');
  await expect(form.button('Save')).toBeDisabled();
  await expect(form.button('Status: Active')).toBeDisabled();
  await expect(form.page.getByText(/^(Alarm|Delete|Add Building)$/)).toHaveCount(0);

  await form.photo.click();
  await expect(form.page).toHaveURL(/imageView/);
  await expect(form.photo).toBeVisible();
  // The viewer opens for a limited user, but without the means to remove the photo.
  await expect(form.button('Delete')).toHaveCount(0);
  await form.button('Back').click();
  await form.shows('Harbor Dental');

  await phone.loseSignal();
  await form.button('Back').click();
  await form.pick('Maple Court Apartments');
  await form.button('Buildings').click();
  // House C exists but is not granted, and must stay out of the list offline too.
  await expect(form.buildings).toHaveText([/Maple Court Apartments/, /House B/]);
  await form.button('Open House B').click();
  await expect(form.field('Building')).not.toBeEditable();
  await expect(form.button('Save')).toBeDisabled();
  await expect(form.page.getByText(/^(Delete|Add Photo)$/)).toHaveCount(0);
});
