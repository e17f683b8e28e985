/*
 * Runs the steps that fill a site with demo data and remembers each by name, so that a later start
 * does just what is still due. Steps run in the order in which they are listed, and later ones
 * build on the rows of earlier ones. A restore empties the tables and then fills them by the same
 * way.
 */
import { hashPassword } from '../session/passwords.ts';
import type { Site } from '../site.ts';
import { apiTables, siteTables } from '../tables/index.ts';
import { demoStep } from '../tables/site/tables.ts';
import { people } from './account/people.ts';
import { rights } from './account/rights.ts';
import { demoAlerts, inspectionAlert } from './alerts/alerts.ts';
import { demoBids } from './bids/bids.ts';
import { manyBids } from './bids/manyBids.ts';
import { proposals } from './bids/proposals.ts';
import { checklistWork, demoChecklists } from './checklists/checklists.ts';
import { sentChecklists } from './checklists/sentChecklists.ts';
import { customers, manyCustomers } from './customers/customers.ts';
import { fences } from './customers/fences.ts';
import { companyDay, companyWorkday } from './days.ts';
import { sentEmails } from './email/sentEmails.ts';
import { sentProposals } from './email/sentProposals.ts';
import { demoEmployees } from './employees/employees.ts';
import { demoFollowUps } from './followUps/followUps.ts';
import { pictures } from './images/pictures.ts';
import { ticketPhotos } from './images/ticketPhotos.ts';
import { demoInspections, inspectionRounds } from './inspections/inspections.ts';
import { inspectionPaperwork } from './inspections/paperwork.ts';
import { mailedReviews } from './inspections/mailedReviews.ts';
import { largeChecklist } from './checklists/largeChecklist.ts';
import { largeInspection } from './inspections/largeInspection.ts';
import { demoSchedules } from './schedules/schedules.ts';
import { demoTickets } from './tickets/tickets.ts';
import { demoTimeClock, runningClock } from './timeClock/timeClock.ts';

/**
 * A step is synchronous: a promise it returned would not be awaited, and the step would be marked
 * as done too early.
 */
type Step = (site: Site, passwordHash: string) => void;

/** A week of the company's work. */
function work(site: Site) {
  for (const fill of [demoInspections, demoChecklists, demoTimeClock]) fill(site);
}

/** Each runs once for a folder of data, so a step that is added later also reaches the folders of today. */
const steps: Record<string, Step> = {
  people,
  customers,
  rights,
  bids: demoBids,
  work,
  fences,
  runningClock,
  tickets: demoTickets,
  employees: demoEmployees,
  schedules: demoSchedules,
  pictures,
  ticketPhotos,
  sentEmails,
  alerts: demoAlerts,
  followUps: demoFollowUps,
  proposals,
  sentProposals,
  inspectionRounds,
  inspectionPaperwork,
  mailedReviews,
  checklistWork,
  sentChecklists,
  inspectionAlert,
};

export async function fillWithDemo(site: Site) {
  // Asked before the steps run, so it speaks of data from an earlier start. A new folder has no
  // mark for work yet and gets no message.
  tellOldWork(site);
  const { manyRows } = site;
  const all: Record<string, Step> = { ...steps };
  // The count is part of the name, so starting with another count adds that many customers again,
  // while the same count adds none.
  if (manyRows) all[`${manyRows} customers`] = () => manyCustomers(site, manyRows);
  // However many rows are asked for, the bids stop at 2000.
  if (manyRows) all['many bids'] = () => manyBids(site, Math.min(manyRows, 2000));
  if (manyRows) all['large inspection'] = () => largeInspection(site);
  if (manyRows) all['large checklist'] = () => largeChecklist(site);
  // Steps are known by their name alone. A renamed one would run again on a filled folder, and a
  // changed one won't run there.
  const due = Object.entries(all).filter(([name]) => !site.own.first(demoStep, { name }));
  if (!due.length) return;
  // Hashing has to be awaited, so it happens before the synchronous block below, and not at all
  // when nothing is due.
  const passwordHash = await hashPassword('clean123');
  site.own.together(() => {
    for (const [name, step] of due) {
      step(site, passwordHash);
      site.own.create(demoStep, { name });
    }
  });
}

/** Whoever starts yesterday's data again would look for today's jobs in vain. */
function tellOldWork(site: Site) {
  const madeAt = site.own.first(demoStep, { name: 'work' })?.['madeAt'];
  const day = madeAt && companyWorkday(new Date(madeAt));
  // Dates as YYYY-MM-DD sort as texts. Data made on 2 March at 18:00 still count as today's on 3
  // March at 03:59, and are old from four o'clock on.
  if (!day || day >= companyDay(0)) return;
  console.log(`The demo data are of ${day}. For jobs of today, delete ${site.dataDir}/ and start again.`);
}

export async function restoreDemo(site: Site) {
  // Tables with fixedRows keep their content, as no demo step is counted on to bring it back.
  const filled = [...apiTables, ...siteTables].filter((table) => !table.fixedRows);
  site.own.together(() => {
    for (const { sqlName } of filled) site.database.exec(`delete from ${sqlName}`);
    // SQLite keeps its autoincrement counters in this table. Emptied, they start over, so rows
    // without a given id are numbered as in a new database.
    site.database.exec('delete from sqlite_sequence');
  });
  // This refills only what has lost its mark, so the rows of demoStep must be among those deleted
  // above.
  await fillWithDemo(site);
}
