// How a list of 5,000 tickets opens and scrolls without a signal. README.md says what the figures mean.
import { daysFromNow } from '../server/demo/days.ts';
import { droppedFrames } from './support/droppedFrames.ts';
import { report } from './support/figures.ts';
import { runs, startBench } from './support/startBench.ts';

const tickets = 5000;

const { server, page, phone, throttle, stop } = await startBench();
try {
  await addTickets();
  await phone.signIn();
  // The phone has only the tickets that were opened with a signal.
  await phone.openFromMenu('Tickets');
  await page.locator('sv-task-line').first().click();
  await page.locator('sv-status-chip:not(sv-task-line *)').waitFor();
  await page.waitForTimeout(3000);
  await throttle();

  const results: Record<string, number>[] = [];
  while (results.length < runs) {
    // Each run in a freshly started app. It starts with a signal: a slowed page that is loaded without one is
    // told by Chromium that it is online.
    await page.evaluate(() => (location.hash = '/member/home'));
    await page.locator('sv-home').waitFor();
    await phone.findSignal();
    await page.reload();
    await page.locator('sv-home').waitFor();
    await phone.loseSignal();
    await page.waitForTimeout(3000);
    const times = await page.evaluate(measure);
    results.push({ ...times, 'dropped frames over 10,000 px': await page.evaluate(droppedFrames) });
  }
  report(`${tickets} tickets offline`, results, {
    'first rows, first visit (ms)': 300,
    'ticket opened, first visit (ms)': 300,
    'first rows again (ms)': 300,
    'ticket opened again (ms)': 300,
    'dropped frames over 10,000 px': 2,
  });
} finally {
  await stop();
}

/** All open, which is the most for the list to sort, and in no order of their dates. */
async function addTickets(): Promise<void> {
  const client = server.client();
  await client.signIn('master');
  const { data: categories } = await client.api('/Tickets/TicketCategory/getUserCategoryList');
  for (let at = 0; at < tickets; at++) {
    const { status } = await client.api('/Tickets/Ticket', {
      ticketNumber: String(20_000 + at),
      name: `Deep clean of room ${at + 1}`,
      status: 'Open',
      customerId: at % 2 ? '12' : '112',
      categoryId: categories[at % categories.length].id,
      scheduledDate: daysFromNow(((at * 37) % 180) - 30),
      description: 'Floors, sills and fittings.',
    });
    if (status !== 200) throw new Error(`The server refused a ticket (${status})`);
  }
}

/** Runs in the page. */
async function measure(): Promise<Record<string, number>> {
  const $ = (selector: string) => document.querySelector<HTMLElement>(selector);
  const frame = () => new Promise<number>(requestAnimationFrame);
  const timed = async (act: () => unknown, selector: string) => {
    const start = performance.now();
    act();
    while (!$(selector)) {
      if ((await frame()) > start + 30_000) throw new Error(`Waited in vain for ${selector}`);
    }
    await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
    const time = performance.now() - start;
    await new Promise((rested) => setTimeout(rested, 1000));
    return time;
  };
  const openList = () => timed(() => (location.hash = '/member/tickets/list'), 'sv-task-line');
  const openTicket = () => timed(() => $('sv-task-line')!.click(), 'sv-status-chip:not(sv-task-line *)');

  const times = {
    'first rows, first visit (ms)': await openList(),
    'ticket opened, first visit (ms)': await openTicket(),
    'first rows again (ms)': await openList(),
    'ticket opened again (ms)': await openTicket(),
  };
  await openList();
  return times;
}
