// How a list of 5,000 alerts opens and scrolls. README.md says what the figures mean.
import { daysFromNow } from '../server/demo/days.ts';
import { droppedFrames } from './support/droppedFrames.ts';
import { report } from './support/figures.ts';
import { runs, startBench } from './support/startBench.ts';

const [days, alertsADay] = [200, 25];

const { server, page, phone, throttle, busyTime, stop } = await startBench();
try {
  // The server is filled through its own clients while the page still runs at full speed. Later
  // steps rely on the list being complete.
  await addAlerts();
  await phone.signIn();
  await throttle();

  const results: Record<string, number>[] = [];
  while (results.length < runs) {
    // Without this step the second run would reload the alerts themselves, because the address
    // keeps its hash, and openList would find rows at once.
    await page.evaluate(() => (location.hash = '/member/home'));
    await page.locator('sv-home').waitFor();
    await page.reload();
    await page.locator('sv-home').waitFor();
    // This pause lets the work of starting up die down before the clock starts. The one after
    // openList does the same for the rest of the list's own work.
    await page.waitForTimeout(3000);
    const opened = await page.evaluate(openList);
    await page.waitForTimeout(2000);
    // busyTime is read on both sides of the frame count, and the later reading minus this one is
    // what the scrolling cost.
    const before = await busyTime();
    const dropped = await page.evaluate(droppedFrames);
    results.push({
      'first rows (ms)': opened,
      'dropped frames over 10,000 px': dropped,
      'main thread busy meanwhile (ms)': (await busyTime()) - before,
    });
  }
  report(`${days * alertsADay} alerts`, results, { 'dropped frames over 10,000 px': 2 });
} finally {
  await stop();
}

async function addAlerts(): Promise<void> {
  const [staff, master] = [server.client(), server.client()];
  await staff.signIn('staff');
  await master.signIn('master');
  for (let day = 1; day <= days; day++) {
    // The loop starts at 1, so the days run from -1 to -200 and today gets no timesheet.
    const sheet = { employeeId: '84', taskType: 'Ticket', taskTypeId: '701', inDate: daysFromNow(-day) };
    const { data: timesheet } = await master.api('/Janitorial/EmployeeTimesheet', sheet);
    const alert = { timesheetId: timesheet.id, alertType: 'Denied GPS', onCheckOut: 0 };
    for (let at = 0; at < alertsADay; at++) {
      const { status } = await staff.api('/Janitorial/EmployeeAlert/createTimesheetAlert', alert);
      if (status !== 200) throw new Error(`The server refused an alert (${status})`);
    }
  }
}

/** Runs in the page. */
async function openList(): Promise<number> {
  // Playwright sends this function to the browser as source text. It can use nothing from the
  // module around it, only what the page itself has.
  const start = performance.now();
  location.hash = '/member/alerts/list';
  // A row is looked for once per frame, so the wait ends at the first row and not when the whole
  // list is there.
  while (!document.querySelector('sv-alert-row')) await new Promise(requestAnimationFrame);
  await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
  return performance.now() - start;
}
