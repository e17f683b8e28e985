/*
 * Walks one supervisor through a working day in a single browser test: an alert, the schedules, an
 * inspection done without a connection, its signatures, a ticket for what was found, and the
 * report that reaches the customer. The steps share one page and one phone, so each starts on the
 * screen where the one before it stopped, and they can't change places. Other people act beside
 * the page: the cleaner through an API client, the customer in a browser context of their own.
 */
import { Client } from '../../server/testing/client.ts';
import { base64Of, drawings, thumbnails } from '../images/support/gallery.ts';
import { openRow, rate, row, sign } from '../inspections/support/inspecting.ts';
import { expect, type Phone } from '../support/app.ts';
import { test } from '../support/phoneSystem.ts';
import { tap } from '../support/session.ts';
import { demoTicket } from '../tickets/support/demoTickets.ts';

/** A cleaner checks in, and his phone doesn't say where. Gives the alert's number in the push notification. */
async function checkInWithoutPosition({ site }: Phone): Promise<string> {
  // The cleaner acts through a client of his own, because the page is signed in as the supervisor.
  // His timesheet comes first, since the alert refers to its id.
  const cleaner = new Client(site.url);
  await cleaner.signIn('staff');
  const job = { taskType: 'Ticket', taskTypeId: demoTicket.practice };
  const { data: timesheet } = await cleaner.api('/Janitorial/EmployeeTimesheet/openTimesheet', job);
  const alert = { timesheetId: timesheet.id, alertType: 'Denied GPS', onCheckOut: 0 };
  await cleaner.api('/Janitorial/EmployeeAlert/createTimesheetAlert', alert);
  // Mails with another text give undefined here and are passed over by find; "Denied GPS alert 37"
  // would give "37". The outbox is read once, without polling, so the notice has to be there as
  // soon as the alert's request is answered.
  const notices = (await site.server.outbox()).map(({ text }) => /^Denied GPS alert (\d+)/.exec(text)?.[1]);
  return notices.find(Boolean)!;
}

async function chooseEmployee(phone: Phone, name: string): Promise<void> {
  await tap(phone, 'Select');
  await tap(phone, 'Employee: Select...');
  await phone.page.getByRole('option', { name }).click();
  // Waiting for the heading keeps the caller from reading rows that still belong to the employee
  // chosen before.
  await expect(phone.page.getByRole('heading', { name })).toBeVisible();
}

test("a supervisor's day, from an alert to the customer's copy of an inspection", async ({
  phone,
  system,
  site,
  browser,
}) => {
  const { page } = phone;
  await phone.signIn('limited');
  // The request comes some time after the sign-in, hence the poll. A length of 1 also fails if the
  // app has asked twice by then.
  await expect.poll(() => system.callsOf('PushNotifications.requestPermissions')).toHaveLength(1);
  await phone.untilIdle();

  await test.step('opens an alert, and the ticket that it is about', async () => {
    const id = await checkInWithoutPosition(phone);
    // Stands in for a tap on the notification. It carries only the alert's id, so the name
    // expected below can't come from the notification itself.
    await system.raise('PushNotifications.pushNotificationActionPerformed', {
      actionId: 'tap',
      notification: { data: { id } },
    });
    await expect(page.locator('.svFacts')).toContainText('Luis Romero');
    await tap(phone, 'View Ticket');
    await expect(page.getByText('Deep clean of the practice')).toBeVisible();
    await tap(phone, 'Back');
    await tap(phone, 'Save');
  });

  await test.step('sees who is where', async () => {
    await tap(phone, 'Back');
    await phone.openFromMenu('Schedules');
    await chooseEmployee(phone, 'Luis Romero');
    // Leans on the first step, where the cleaner opened a timesheet for this ticket.
    await expect(page.locator('sv-schedule-row', { hasText: '1004' })).toContainText('Checked in');
  });

  await test.step('inspects the practice, where there is no signal', async () => {
    await chooseEmployee(phone, 'Emma Tremblay');
    await page.getByRole('button', { name: 'Walk-through of the practice' }).click();
    await tap(phone, 'Areas');
    await expect(row(phone, 'Entrance')).toBeVisible();
    // The areas must be loaded and the phone idle before the connection goes, because nothing can
    // be fetched from then on until the step that reconnects it.
    await phone.untilIdle();
    await system.setConnected(false);

    await openRow(phone, 'Entrance');
    // Two items rated excellent and one poor give "1 | 70%" on the area's row below. The 1 comes
    // back later as "1 deficiency" on the button that creates the ticket.
    for (const item of ['Mats', 'Trash cans']) await rate(phone, item, 'Excellent');
    await rate(phone, 'Glass doors', 'Poor');
    await tap(phone, 'Add note to Glass doors');
    await page.getByRole('textbox', { name: 'Note' }).fill('Fingerprints on both sides.');
    await tap(phone, 'Save');
    // The camera's answer has to be in place before Take Photo is tapped, as the app asks for the
    // picture at that moment.
    system.camera = () => Promise.resolve({ base64String: base64Of(drawings[1]) });
    await tap(phone, '0 photos of Glass doors');
    await tap(phone, 'Add Photo');
    await tap(phone, 'Take Photo');
    await expect(thumbnails(phone)).toHaveCount(1);
    await tap(phone, 'Back');
    await tap(phone, 'Save');
    await expect(row(phone, 'Entrance')).toContainText('1 | 70%');
  });

  await test.step('has it signed', async () => {
    await tap(phone, 'Sign');
    await sign(phone, 'Inspector', 'Emma Tremblay');
    await sign(phone, 'Customer', 'Dr. Ana Wong');
  });

  await test.step('is back upstairs, completes it and makes a ticket of what was found', async () => {
    await system.setConnected(true);
    // Waits for the dialog to appear and only then for it to go. Waiting just for its absence
    // would succeed at once, before the sync has begun.
    await page.locator('.syncModal').waitFor();
    await page.locator('.syncModal').waitFor({ state: 'detached' });
    await tap(phone, 'Info');
    await tap(phone, 'Status: Open');
    await page.getByRole('option', { name: 'Completed' }).click();
    await tap(phone, 'OK');
    await page.getByRole('button', { name: /^Create Ticket.*1 deficiency/ }).click();
    await page.getByRole('button', { name: /^View Ticket/ }).click();
    await tap(phone, 'Inspects');
    await page.getByRole('button', { name: 'Entrance 1' }).click();
    // This note was typed without a connection, so finding it in the ticket shows that it came
    // through the sync and into the new record.
    await expect(page.getByText('Fingerprints on both sides.')).toBeVisible();
    await tap(phone, 'Back');
    await tap(phone, 'Back');
  });

  await test.step('mails the review to the customer', async () => {
    await page.getByRole('button', { name: /^Performance Review/ }).click();
    await expect(page.getByRole('cell', { name: '202', exact: true })).toBeVisible();
    await tap(phone, 'Email');
    await page.getByRole('radio', { name: 'Yes' }).check();
    await tap(phone, 'Continue');
    for (const part of ['Images', 'Notes', 'Signatures']) {
      await page.getByRole('checkbox', { name: part }).check();
    }
    await tap(phone, 'Continue');
    await page.getByRole('button', { name: 'Send' }).first().click();
    await tap(phone, 'OK');
    await expect(page.getByRole('listitem').first()).toContainText(/202.*emailed/);
  });

  await test.step('who opens it without an account, and saves the report', async () => {
    // The newest mail is the report only because the step before waited for the "emailed" entry.
    const mail = (await site.server.outbox()).at(-1)!;
    expect(mail.to).toBe('office@harbordental.example');
    // A new context shares no cookies or storage with the supervisor's page, so the link has to
    // work without a sign-in.
    const context = await browser.newContext();
    const customer = await context.newPage();
    // Takes the link's path up to the next white space and puts it behind the test site's own
    // address.
    await customer.goto(site.url + /\/Mobile\/#\S+$/.exec(mail.text)![0]);
    // The wait starts before the click, since the download may begin before the click has
    // returned. Awaiting it on this line would hang, because nothing has been clicked yet.
    const saved = customer.waitForEvent('download');
    await customer.getByRole('button', { name: 'View Inspection' }).click();
    expect((await saved).suggestedFilename()).toBe('Completed_Inspection_202.pdf');
    await context.close();
  });
});
