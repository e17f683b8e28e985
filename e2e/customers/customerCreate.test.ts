/*
 * Tests the forms that create customers and prospects, from the first entry to the stored record.
 * After the shared sign-in, a test opens an empty form with startNew, fills it, presses Add and
 * answers the dialogs that follow. What form.stored returns shows the outcome, while form.sentTo
 * shows which requests went out, or that none did.
 */
import { expect, test } from './support/customerForm.ts';

test.beforeEach(({ phone }) => phone.signIn());

test('a customer is created once, with all that was entered and its photo, and can be deleted', async ({
  form,
  page,
  site,
}) => {
  await form.startNew('Customer');
  // The name holds characters with a meaning in HTML and must come back unchanged. The street is
  // left unfinished so that the address suggestions open.
  await form.fill({ Customer: 'R&D <North>', 'Phone 2': '+1 503 555 0188', Street: '42 maple' });
  await page.getByRole('option', { name: '42 Maple Avenue' }).click();
  // Choosing the suggestion also fills city, state and zip; waiting here keeps the next steps from
  // overtaking it.
  await expect(form.field('Zip')).toHaveValue('97205');
  await form.choose('Type', 'Residential');
  // Typed key by key, because the semicolon has to part the two addresses as it is entered. They
  // are stored with a comma between them.
  await form.field('Email').pressSequentially('ann@rd.example;bo@rd.example');
  await form.addPhoto();
  await expect(form.photo).toBeVisible();

  await form.button('Expand notes').click();
  await expect(form.header).toContainText('Notes');
  // The line break is pressed as Enter and is stored as <br>.
  await form.field('Notes').pressSequentially('Key\nCode');
  await form.button('Save').click();
  await form.button('Expand notes').click();
  await expect(form.header).toContainText('Notes');
  await form.field('Notes').fill('Never mind');
  // Cancel throws away only this second visit; the notes saved before it are the ones stored.
  await form.button('Cancel').click();

  // The Info tab opens while the photo is still on its way.
  await site.server.add({ address: '/saveImage.php', delay: 1000 });
  // Two quick clicks must make one record. The stored list is compared with a single entry, so a
  // second customer would fail the test.
  await form.button('Add').dblclick();
  await form.shows('R&D <North>');
  await expect(form.photo).toBeVisible();
  expect(await form.stored('R&D <North>')).toMatchObject([
    {
      isProspect: '0',
      isActive: '1',
      isCommercial: '0',
      scoreGoal: '85',
      hasPhoto: '1',
      address: '42 Maple Avenue',
      city: 'Portland',
      state: 'Oregon',
      zip: '97205',
      phone2: '+1 503 555 0188',
      phone2Type: '5',
      email: 'ann@rd.example,bo@rd.example',
      notes: 'Key<br>Code',
    },
  ]);

  await form.button('Delete').click();
  await form.answer('Delete Customer?');
  await expect(form.button('New Customer')).toBeVisible();
  expect(await form.stored('R&D <North>')).toEqual([]);
});

test('a new prospect is checked, and what was typed stays through every refusal', async ({ form, phone }) => {
  await form.startNew('Prospect');
  await form.fill({ City: 'Salem' });
  await form.button('Add').click();
  await form.answer('Enter a Prospect Name');

  // This name belongs to a customer, so the check reaches across both kinds of record.
  await form.fill({ Prospect: 'Hilltop Fitness' });
  await form.button('Add').click();
  await form.answer('Prospect Name Already In Use as a Customer');

  await form.fill({ Prospect: 'Salem Bakery', Email: 'nobody' });
  await form.button('Add').click();
  await form.answer('nobody is an invalid email address');
  // The refused address stays in the field as an entry of its own and has to be removed before Add
  // can succeed.
  await form.button('Remove nobody').click();

  await form.addPhoto();
  // Before the record exists, a tap on the photo asks about removal instead of opening the viewer.
  await form.photo.click();
  await form.answer('Remove Image?');

  await form.button('Cancel').click();
  await form.answer('Prospect NOT Added', 'Go Back');

  await phone.loseSignal();
  await form.button('Add').click();
  await form.answer('Need internet connection');
  await phone.findSignal();

  await form.button('Add').click();
  await form.shows('Salem Bakery', 'Prospect');
  const stored = await form.stored('Salem Bakery');
  expect(stored).toMatchObject([{ isProspect: '1', city: 'Salem', hasPhoto: '0' }]);
  // Only a customer gets a score goal; the one created above has 85.
  expect(stored[0]).not.toHaveProperty('scoreGoal');
  // The photo was removed before Add, so nothing may be uploaded.
  expect(await form.sentTo('/saveImage.php')).toEqual([]);
});

test('a name in use leads to the record that has it', async ({ form }) => {
  await form.startNew('Customer');
  // Small letters still meet Tabor Yoga, so case doesn't count in the comparison.
  await form.fill({ Customer: 'tabor yoga' });
  await form.button('Add').click();
  await form.answer('Customer Name Already In Use as a Prospect', 'Tabor Yoga');
  await form.shows('Tabor Yoga', 'Prospect');
  // The name is refused before a request to create the customer goes out.
  expect(await form.sentTo('/Janitorial/Customer')).toEqual([]);
});

test('a failed creation keeps the form, and a photo that fails twice leaves a record without one', async ({
  form,
  site,
}) => {
  // Creating a customer takes this request too, and its single failure makes the whole creation
  // fail. The later Add works without the name being typed again.
  await site.server.add({ address: '/InvoicePrefs', times: 1, effect: 'fail' });
  await form.startNew('Customer');
  await form.fill({ Customer: 'Alder Bank' });
  await form.button('Add').click();
  await form.answer('Failed to create customer');

  // Without a count the fault stays, so both the upload and its one repetition fail, which makes
  // the two requests counted below.
  await site.server.add({ address: '/saveImage.php', effect: 'fail' });
  await form.addPhoto();
  await expect(form.photo).toBeVisible();
  await form.button('Add').click();
  await form.answer('Failed to upload file');
  await form.shows('Alder Bank');
  await expect(form.button('Add Photo')).toBeVisible();
  expect(await form.sentTo('/saveImage.php')).toHaveLength(2);
  expect(await form.stored('Alder Bank')).toMatchObject([{ hasPhoto: '0' }]);
});
