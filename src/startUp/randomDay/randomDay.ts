import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { SignedInUser } from '@/common/Account/signedInUser';
import { IS_WRITE } from '@/common/Requests/requestContext';
import { Colleague } from './colleague';
import { DayPhone } from './dayPhone';
import { Journal, type ExpressArea } from './journal';
import { mishaps } from './mishaps';
import { SharedFields, sharedKinds, sharedRecords } from './sharedFields';
import { StandIn } from './standIn';
import { staleForms, staleLists, staleOptions, wrongCounts } from './staleLists';
import * as bidTasks from './tasks/bidTasks';
import * as checklistTasks from './tasks/checklistTasks';
import * as customerTasks from './tasks/customerTasks';
import * as formTasks from './tasks/formTasks';
import type { OpenForm } from './tasks/forms';
import * as inspectionTasks from './tasks/inspectionTasks';
import * as optionTasks from './tasks/optionTasks';
import * as ticketTasks from './tasks/ticketTasks';
import type { Desk } from './tasks/task';

/**
 * The exported names become the step names, so a name exported by two of these modules would leave
 * only the later one. `Day.run` calls whatever is picked here with the same single argument.
 */
const tasks = {
  ...bidTasks,
  ...checklistTasks,
  ...customerTasks,
  ...formTasks,
  ...inspectionTasks,
  ...optionTasks,
  ...ticketTasks,
};
/**
 * Repeats are weights: "colleague" is 3 of 11 entries, so with events making up 0.4 of the steps
 * it is about 11 in 100 of them.
 */
const events = [
  'lose signal',
  'find signal',
  'mishap',
  'kill',
  'change user',
  'wait',
  'outage',
  'table outage',
  'colleague',
  'colleague',
  'colleague',
] as const;
/** On a day that is spent on measuring, the colleague measures too. */
const measuring = events.map((event) => (event === 'colleague' ? 'colleague measures' : event));

const hour = 3_600_000;
/**
 * Parts of addresses, matched with `includes`, so "Carpet/" hits every change whose address
 * contains it.
 */
const tables = [
  'Tickets/Ticket',
  'Tickets/TicketImage',
  'Janitorial/Customer',
  'Janitorial/Inspection',
  'Janitorial/Users_area',
  'Carpet/',
  'saveImage.php',
];

/** Its number decides all that it has to choose, so that it stays the same when others are left out. */
export interface Step {
  what: keyof typeof tasks | (typeof measuring)[number] | 'colleague';
  seed: number;
}

const users = ['master', 'admin'];
/**
 * The keys become `id` and the values `areaId`: `{ 5: '6' }` for report 501 gives `{ reportId:
 * '501', areaId: '6', id: '5' }`.
 */
const expressAreas = (reportId: string, catalogueIds: Record<string, string>): ExpressArea[] =>
  Object.entries(catalogueIds).map(([id, areaId]) => ({ reportId, areaId, id }));
/**
 * A function and not a constant, so that each day gets desks and sets of its own and nothing is
 * carried into the next one.
 */
const newDesks = (): Record<string, Desk> => ({
  master: {
    userAccessId: '61',
    tickets: [{ id: '701' }],
    inspectionId: '1',
    deletedInspects: new Set(),
    checklistId: '7',
    areaId: '1',
    express: expressAreas('501', { 3: '3', 5: '6', 6: '7', 7: '13' }),
  },
  admin: {
    userAccessId: '62',
    tickets: [{ id: '702' }],
    inspectionId: '3',
    deletedInspects: new Set(),
    checklistId: '8',
    areaId: '2',
    express: expressAreas('502', { 9: '11', 10: '12', 11: '3', 13: '6' }),
  },
});

const areaIds = Object.values(newDesks()).map(({ areaId }) => areaId);

/** Numbers from 0 to 1, the same for the same seed. */
function randomNumbers(seed: number): () => number {
  let state = seed;
  return () => {
    // `| 0` keeps the state a 32-bit integer, and `>>> 0` below makes the result unsigned, so that
    // the quotient is at least 0 and always less than 1.
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

/**
 * As `next` stays below 1, the index never reaches the length. An empty list would give undefined.
 */
const pickWith =
  (next: () => number) =>
  <T>(items: readonly T[]): T =>
    items[Math.floor(next() * items.length)];

/**
 * The order of the draws is part of what a seed means: first the kind of day, then for each step
 * whether it is a task, which one, and its own seed. One more draw in between changes every day
 * that follows from a known seed.
 */
export function planDay(seed: number, length = 60): Step[] {
  const next = randomNumbers(seed);
  const pick = pickWith(next);
  // Some days are spent on what others change too, or they would hardly ever meet in one field; others on measuring.
  const chosen = pick([tasks, formTasks, bidTasks, optionTasks]);
  const ofTheDay = {
    tasks: Object.keys(chosen) as (keyof typeof tasks)[],
    events: chosen === bidTasks ? measuring : events,
  };
  return Array.from({ length }, () => ({
    what: next() < 0.6 ? pick(ofTheDay.tasks) : pick(ofTheDay.events),
    seed: Math.floor(next() * 2 ** 31),
  }));
}

/** Every day begins then, or the tokens of its sign-ins would grow old. */
const dawn = Date.now();

/** Gives what phone and server don't agree on at its end, and the day in words. */
export async function liveThrough(steps: readonly Step[]): Promise<{ faults: string[]; story: string[] }> {
  vi.setSystemTime(dawn);
  const server = await StandIn.open();
  const journal = new Journal();
  const noteSender = ({ context, headers, body }: HttpRequest<unknown>) => {
    // The name comes from the token that the request carries, not from whom the phone shows, so a
    // queued change sent under the wrong user is noticed.
    const sender = accessOf(headers.get('Authorization'));
    if (context.get(IS_WRITE) && sender) journal.noteSender(String(body), sender);
  };
  const fields = new SharedFields(server);
  const colleague = new Colleague(server, journal, fields);
  const phone = new DayPhone(
    server,
    noteSender,
    () => colleague.takeTurn(),
    ({ body }) => journal.refused(String(body)),
  );
  try {
    await colleague.start();
    // What stands in the fields now is the starting point. From here on, a value that nobody
    // announced with `writes` counts as a fault.
    fields.watch();
    const day = new Day(phone, journal, fields, colleague);
    await phone.start(users[0]);
    for (const step of steps) await day.run(step);
    // Asked before the mishaps are cleared and the signal is back, while the phone is still as the
    // day left it.
    const stuck = await phone.stuck();
    const stale: string[] = [];
    // The first start sends all that its user has left, the second one reads what the others have sent.
    for (const [round, name] of [...users, ...users].entries()) {
      // This drops what is still planned but leaves `mayComeLate` as it is, which `differences`
      // needs below.
      phone.mishaps.clear();
      phone.setSignal(true);
      await phone.start(name);
      await phone.wait(1_000_000);
      // With two users, rounds 0 and 1 only send and fetch, and rounds 2 and 3 check, once for
      // each user.
      if (round >= users.length)
        stale.push(
          ...(await staleLists(phone, server)),
          ...(await staleForms(phone, fields)),
          ...(await staleOptions(phone, server, areaIds)),
        );
    }
    const leftovers = await phone.leftovers();
    // Has to come before `differences`: it turns these texts from "there" into "maybe", so that
    // their absence on the server is no fault.
    for (const body of leftovers.toDeleted) journal.refused(body);
    const faults = [
      ...journal.differences(server, phone.mishaps.mayComeLate),
      ...fields.faults,
      ...fields.lost(),
      ...leftovers.faults,
      ...stuck,
      ...stale,
      ...(await wrongCounts(phone, server, journal)),
    ];
    return { faults, story: journal.story };
  } finally {
    // Runs after a step that throws too, and closes the phone while its server is still open.
    await phone.close();
    await server.close();
  }
}

class Day {
  private readonly desks = newDesks();
  private user = users[0];
  /** Until the app is closed. */
  private readonly openForms = new Map<string, OpenForm>();

  constructor(
    private readonly phone: DayPhone,
    private readonly journal: Journal,
    private readonly fields: SharedFields,
    private readonly colleague: Colleague,
  ) {}

  /**
   * Each step starts a generator from its own seed, so its choices don't depend on the steps
   * before it. The numbers of the texts do, as the journal counts them over the whole day.
   */
  async run({ what, seed }: Step): Promise<void> {
    const { phone, journal, fields, openForms } = this;
    const next = randomNumbers(seed);
    const pick = pickWith(next);
    // Whatever the step is, a closed app is started first, and its open forms are gone.
    if (phone.isDead) {
      openForms.clear();
      await phone.start(this.user);
    }
    journal.story.push(`${what} (${this.user})`);
    switch (what) {
      case 'lose signal':
      case 'find signal':
        return phone.setSignal(what === 'find signal');
      case 'mishap': {
        // From 0 to 3. With 2, two changes pass and the third one meets it. Changes during an
        // outage don't count down.
        const planned = { mishap: pick(mishaps), after: Math.floor(next() * 4) };
        journal.story.push(`  ${planned.mishap} after ${planned.after} changes`);
        return phone.mishaps.plan(planned);
      }
      case 'kill':
        return phone.killAfter(Math.floor(next() * 100) / 2);
      case 'change user':
        // Without a signal nobody else gets in.
        if (!phone.hasSignal) return;
        this.user = users.find((name) => name !== this.user)!;
        openForms.clear();
        return phone.changeUser(this.user);
      case 'colleague':
      case 'colleague measures': {
        const kind = what === 'colleague' ? pick(sharedKinds) : 'room';
        const { ids, fields: names } = sharedRecords[kind];
        const id = pick<string>(ids);
        for (const name of names) {
          // Drawn for each field, so the fields of one record can change at different moments. Two
          // of the six entries are 0 and write at once; the others are planned with one less, 1 as
          // 0 and 8 as 7.
          const after = pick([0, 0, 1, 2, 4, 8]);
          if (after) this.colleague.plan({ kind, id, name }, after - 1);
          else await phone.besides(() => this.colleague.write({ kind, id, name }));
        }
        return;
      }
      case 'wait':
        return phone.wait(pick([1000, 10_000, 400_000, 2 * hour]));
      case 'outage': {
        const syncs = pick([1, 3, 4]);
        journal.story.push(`  of ${syncs} syncs`);
        return phone.sitThroughOutage(syncs);
      }
      case 'table outage': {
        const [table, mishap, hours] = [
          pick(tables),
          pick(['fails', 'hangs', 'gateway'] as const),
          pick([1, 5]),
        ];
        journal.story.push(`  each change of ${table} ${mishap} for ${hours} hours`);
        // Measured on the simulated clock, so waiting ends it: a wait of 2 hours outlasts an
        // outage of 1. A new one replaces one that still runs.
        phone.mishaps.tableOutage = { table, mishap, until: Date.now() + hours * hour };
        return;
      }
      default: {
        if (!phone.isSignedIn) {
          openForms.clear();
          await phone.signIn(this.user);
        }
        const desk = this.desks[this.user];
        // The sign-in may not have worked, or somebody else may be signed in. The step then ends
        // before it takes a text, since a text names its author and must be sent by that user.
        if (!phone.isSignedIn || !TestBed.inject(SignedInUser).is(desk.userAccessId)) return;
        // Draws from the same sequence as `pick`, so the answers depend on how often the task has
        // picked before. 1 comes up in two of five.
        phone.answer = () => pick([0, 1, 1, 2, 3]);
        const text = journal.newText(desk.userAccessId);
        await tasks[what]({ phone, journal, fields, openForms, desk, pick, text });
      }
    }
  }
}

function accessOf(authorization: string | null): string | undefined {
  // The part between the first two dots holds the claims. Without a header the result is
  // undefined, and the caller skips the check.
  const claims = authorization?.split('.')[1];
  return claims && (JSON.parse(atob(claims)) as { accessId: string }).accessId;
}
