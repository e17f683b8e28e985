/*
 * Plays one working day of a cleaner as a chain of steps, each starting on the screen where the
 * one before it ended. The fake phone system supplies position, camera and connection, and a
 * separate client prepares the account and later looks at the results as the office would. The
 * steps share the ticket and its running clock, so they can't be reordered or run alone.
 */
import { positionOf } from '../../server/demo/customers/positions.ts';
import { Client } from '../../server/testing/client.ts';
import { base64Of, drawings, thumbnails } from '../images/support/gallery.ts';
import { expect } from '../support/app.ts';
import { test } from '../support/phoneSystem.ts';
import { tap } from '../support/session.ts';
import { addNote } from '../tickets/support/notes.ts';

const { lat: latitude, lng: longitude } = positionOf('100 Alder St')!;
const atTheBuilding = { latitude, longitude, accuracy: 15 };
/**
 * A thousandth of a degree of latitude is about 111 metres, so 0.003 puts the phone some 330
 * metres south of the building, far beyond the accuracy of 15.
 */
const downTheRoad = { ...atTheBuilding, latitude: latitude - 0.003 };

test("a cleaner's day in Spanish, part of it in a basement", async ({ phone, system, site }) => {
  const { page } = phone;
  const server = new Client(site.url);
  await server.signIn('staff');
  // Sets the account to English first, so that choosing Spanish is a real change whatever was
  // stored before.
  await server.api('/Janitorial/UserAccess/updateLanguage', { value: 'en' });
  const job = page.getByRole('button', { name: 'Deep clean of the practice' });
  const instructions = page.getByText('La alarma debe quedar activada a las 10 pm.');
  const answer = (question: string, name: string) =>
    page.getByRole('dialog').filter({ hasText: question }).getByRole('button', { name }).click();

  await test.step('chooses Spanish', async () => {
    await phone.signIn('staff');
    await phone.openFromMenu('Language');
    await page.getByRole('button', { name: 'Preferred Language' }).click();
    await page.getByRole('option', { name: 'Spanish' }).click();
    await tap(phone, 'Save');
    await expect(page.locator('.saveModal')).toHaveCount(0);
  });

  await test.step("finds today's job, and checks in before reaching the door", async () => {
    await phone.openFromMenu('Schedules');
    await job.click();
    await expect(instructions).toBeVisible();
    // The position has to be set before the tap, as this check-in is the one that the office hears
    // of at the end.
    system.position = downTheRoad;
    await tap(phone, 'Check In');
    await expect(page.getByRole('timer')).toHaveText('0 min...');
  });

  await test.step('works through the checklist in the basement', async () => {
    await tap(phone, 'Checklists');
    await page.getByText('Practice deep clean').click();
    await page.getByRole('button', { name: /Baños/ }).click();
    // Lets the running requests end before the connection goes, so the checklist is loaded in
    // full.
    await phone.untilIdle();
    await system.setConnected(false);

    await page.getByRole('checkbox', { name: /Rellenar el jabón/ }).check();
    await tap(phone, 'Add a note');
    await page.getByRole('textbox', { name: 'Note' }).fill('Falta jabón en el baño de arriba.');
    await tap(phone, 'Save');
    system.camera = () => Promise.resolve({ base64String: base64Of(drawings[0]) });
    await tap(phone, '0 photos');
    await tap(phone, 'Add Photo');
    await tap(phone, 'Take Photo');
    await expect(thumbnails(phone)).toHaveCount(1);
    await tap(phone, 'Back');
    await tap(phone, 'Save');
    // Still without a connection, the count has to come from what was ticked on the phone.
    await expect(page.getByRole('button', { name: /Baños/ })).toContainText('5 de 6');
  });

  await test.step('leaves a note on the ticket, which stays open while the clock runs', async () => {
    await tap(phone, 'Back');
    await tap(phone, 'Back');
    await addNote(phone, 'Falta cera. Termino mañana.');
    // Tries to complete the ticket too early: the clock still runs, so the choice is met by a
    // message, and the ticket is completed only at check-out.
    await tap(phone, 'Status: Open');
    await page.getByRole('option', { name: 'Completed' }).click();
    await answer('Someone is Checked In', 'OK');
  });

  await test.step('is back upstairs, completes the ticket and checks out', async () => {
    // Checking out happens at the building, so only the check-in can count as off site.
    system.position = atTheBuilding;
    // Reconnecting inside `untilSynced` makes the test wait until the work from the basement has
    // been sent before it checks out.
    await phone.untilSynced(() => system.setConnected(true));
    await tap(phone, 'Check Out');
    await answer('15 of 20', 'Yes');
    await answer('Mark 1004 Completed?', 'Yes');
    await tap(phone, 'Turn Clock OFF');
  });

  await test.step('sees the time on the timesheet', async () => {
    await expect(page.locator('sv-timesheet-row')).toContainText('Deep clean of the practice');
  });

  await test.step('still reads Spanish the next time', async () => {
    // A new start of the app shows that the language was kept and is not just a state of the open
    // screen.
    await phone.untilSynced(() => system.startApp());
    await expect(job).toContainText('Completed');
    await job.click();
    await expect(instructions).toBeVisible();
  });

  await test.step('the office reads English, and hears of the check-in down the road', async () => {
    // The same client now signs in as the office, and its later requests run under that account.
    await server.signIn('admin');
    const { data: alerts } = await server.api('/Janitorial/EmployeeAlert/viewList', { triggerTypeId: '704' });
    // The list must hold exactly one alert, and its `onCheckOut` of 0 ties it to the check-in.
    expect(alerts).toMatchObject([{ alertType: 'Offsite', onCheckOut: '0' }]);
    const { data: notes } = await server.api('/Tickets/TicketHistory/viewList', {
      ticketId: '704',
      type: 'comment',
    });
    // The note was typed in Spanish, yet the office finds an English text in `commentEn`.
    expect(notes).toMatchObject([{ commentEn: 'We are out of wax. I will finish tomorrow.' }]);
  });
});
