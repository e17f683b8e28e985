// How a list of 5,000 alerts opens and scrolls. README.md says what the figures mean.
import { daysFromNow } from '../server/demo/days.ts';
import { droppedFrames } from './droppedFrames.ts';
import { printConditions, startBench } from './startBench.ts';
import { summary } from './summary.ts';

/**
 * The title multiplies these two, so a change here also shows in what is printed.
 */
const [days, alertsADay] = [200, 25];
const runs = Number(process.env['RUNS'] ?? 7);

const { server, page, phone, throttle, stop } = await startBench();
try {
  // Filling the server comes before the sign-in and the slowing down, so none of these thousands
  // of requests falls into a measured time.
  await addAlerts();
  await phone.signIn();
  const tools = await throttle();
  // Chromium gives no metrics until this domain is enabled, and the lookup of ThreadTime would
  // then find nothing.
  await tools.send('Performance.enable');
  const threadTime = async () => {
    const { metrics } = await tools.send('Performance.getMetrics');
    // ThreadTime is a running total in seconds, so only the difference between two readings means
    // anything: 2.1 and then 2.4 make 300 ms.
    return 1000 * metrics.find(({ name }) => name === 'ThreadTime')!.value;
  };

  const results: { opened: number; dropped: number; busy: number }[] = [];
  while (results.length < runs) {
    // The hash survives a reload. Going home first makes the app start there and not in the list
    // that the last run left open.
    await page.evaluate(() => (location.hash = '/member/home'));
    await page.locator('sv-home').waitFor();
    await page.reload();
    await page.locator('sv-home').waitFor();
    await page.waitForTimeout(3000);
    const opened = await page.evaluate(openList);
    await page.waitForTimeout(2000);
    const before = await threadTime();
    const dropped = await page.evaluate(droppedFrames);
    // The second reading is taken once the frames are counted, so the difference covers that step
    // and not the opening of the list.
    results.push({ opened, dropped, busy: (await threadTime()) - before });
  }
  printConditions();
  console.log(`${days * alertsADay} alerts, median (range) of ${runs} runs`);
  console.table({
    'first rows (ms)': summary(results.map(({ opened }) => opened)),
    'dropped frames over 10,000 px': summary(results.map(({ dropped }) => dropped)),
    'main thread busy meanwhile (ms)': summary(results.map(({ busy }) => busy)),
  });
} finally {
  await stop();
}

/**
 * One client makes a timesheet for each day, from yesterday back to 200 days ago, and the other
 * hangs 25 alerts on its id.
 */
async function addAlerts(): Promise<void> {
  const [staff, master] = [server.client(), server.client()];
  await staff.signIn('staff');
  await master.signIn('master');
  for (let day = 1; day <= days; day++) {
    const sheet = { employeeId: '84', taskType: 'Ticket', taskTypeId: '701', inDate: daysFromNow(-day) };
    const { data: timesheet } = await master.api('/Janitorial/EmployeeTimesheet', sheet);
    const alert = { timesheetId: timesheet.id, alertType: 'Denied GPS', onCheckOut: 0 };
    for (let at = 0; at < alertsADay; at++) {
      const { status } = await staff.api('/Janitorial/EmployeeAlert/createTimesheetAlert', alert);
      // A refused alert ends the bench, since a shorter list would otherwise be measured under the
      // full number.
      if (status !== 200) throw new Error(`The server refused an alert (${status})`);
    }
  }
}

/** Runs in the page. */
async function openList(): Promise<number> {
  const start = performance.now();
  location.hash = '/member/alerts/list';
  while (!document.querySelector('sv-alert-row')) await new Promise(requestAnimationFrame);
  // A frame callback runs before its frame is painted. The timeout set inside it fires after that,
  // so the painting counts too.
  await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
  return performance.now() - start;
}
