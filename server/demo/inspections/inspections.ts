/*
 * Fills the account with inspections in two steps. demoInspections adds the scales, the
 * preferences and one open inspection. inspectionRounds gives areas to the single inspections of
 * the schedule, then turns each round into a template and its visits. A visit takes its areas from
 * the template, is rated if it counts as completed, and gets a history to match its status.
 */
import type { Site } from '../../site.ts';
import type { Records } from '../../store/records.ts';
import type { Fields, Row } from '../../store/table.ts';
import {
  inspection,
  inspectionHistory,
  inspectionPrefs,
  inspectionTemplate,
} from '../../tables/inspections/tables.ts';
import { copyTemplateAreas } from '../../tables/inspections/templateAreas.ts';
import { brightside } from '../account/people.ts';
import { companyDay, companyTime } from '../days.ts';
import { addAreas, addScales } from './areas.ts';
import { areasToRate, rate } from './ratings.ts';
import { inProgress, progress, remarksOf, rounds, singles, type Round } from './rounds.ts';

export function demoInspections(site: Site) {
  const records = site.records(brightside);
  addScales(records);
  records.create(inspectionPrefs, { scoreGoal: '85', useAutoTicketCreation: '1', historyCount: '4' });
  const { id } = records.create(inspection, {
    name: 'Monthly walk-through',
    inspectionNumber: '201',
    customerId: '12',
    inspectionStatus: 'Open',
    isInternal: '0',
    scheduledDate: companyDay(2),
  });
  addAreas(records, { inspectionId: id, isTemplate: '0' }, ['Entrance', 'Reception', 'Restrooms']);
}

/** Four months of regular inspections, and what there is to rate in those of the schedule. */
export function inspectionRounds(site: Site) {
  const records = site.records(brightside);
  addScales(records);
  for (const [name, areas] of Object.entries(singles)) {
    // These must already exist under their names, as demoSchedules creates them. If one is
    // missing, reading its id throws.
    const { id } = records.first(inspection, { name })!;
    addAreas(records, { inspectionId: id, isTemplate: '0' }, areas);
    if (name !== inProgress) continue;
    // Of its three areas the Restrooms stay unrated, so the score comes from the first two alone
    // and the status remains Open.
    rate(site, id, areasToRate(records, id).slice(0, 2), progress);
    const started = { historyType: 'started', userAccessId: '65', date: companyTime(0, 8) };
    records.create(inspectionHistory, { ...started, inspectionId: id });
  }
  const visits = rounds.flatMap((round, at) => {
    const template = addTemplate(records, round, at);
    return round.days.map((day) => ({ round, template, day }));
  });
  // Numbers follow the days across all rounds: the visit on day -113 becomes 206. The position
  // also chooses the remarks, so an added day or round shifts both for the visits after it.
  visits.sort((a, b) => a.day - b.day);
  visits.forEach(({ round, template, day }, at) => {
    // Skipped is tested first, since that day is past as well. For the gym, day -32 is skipped,
    // -11 is completed, -4 stays open as the late one, and 3 is open. Today, day 0, counts as
    // open.
    const status = day === round.skipped ? 'Skipped' : day < 0 && day !== round.late ? 'Completed' : 'Open';
    const { id } = records.create(inspection, {
      ...columnsOf(round),
      ...timesOf(round, day),
      inspectionTemplateId: template['id'],
      inspectionNumber: 206 + at,
      inspectionStatus: status,
      originalScheduledDate: companyDay(day),
      statusDate: status === 'Open' ? null : companyDay(day),
    });
    // The copy has to come before rate, which looks for areas under the inspection's id and not
    // under the template's.
    copyTemplateAreas(records, template['id'], id);
    if (status === 'Completed') rate(site, id, areasToRate(records, id), remarksOf(at));
    for (const entry of historyOf(round, day, status))
      records.create(inspectionHistory, { ...entry, inspectionId: id });
  });
  const { id } = records.create(inspection, {
    name: 'First look at the new client',
    customerId: '22',
    isInternal: '1',
    inspectionNumber: 206 + visits.length,
    inspectionStatus: 'Open',
  });
  addAreas(records, { inspectionId: id, isTemplate: '0' }, ['Entrance', 'Break room', 'Restrooms']);
}

function addTemplate(records: Records, round: Round, at: number): Row {
  const { areas, days, frequency } = round;
  // A round without days falls back on today. Only the hours are used here, and they are undefined
  // if the round has no start.
  const { startTime, endTime } = timesOf(round, days[0] ?? 0);
  const template = records.create(inspectionTemplate, {
    ...columnsOf(round),
    startTime,
    endTime,
    templateNumber: 51 + at,
    scheduled: frequency ? '1' : '0',
    frequency,
    startDate: frequency && companyDay(days[0]),
  });
  // Templates and inspections both put their id in inspectionId, so isTemplate is what tells their
  // areas apart.
  addAreas(records, { inspectionId: template['id'], isTemplate: '1' }, areas);
  return template;
}

/** The columns that an inspection and a template share. */
const columnsOf = ({ name, place, isInternal }: Round): Fields => ({
  name,
  isInternal: isInternal ?? '0',
  budgetHours: '0.75',
  customerId: place[0],
  customerBuildingId: place[1],
});

/**
 * A start of 15.5 gives an end of 16.25, a quarter past four. Without a start there is only the
 * day, and no start or end.
 */
function timesOf({ start }: Round, day: number): Fields {
  if (!start) return { scheduledDate: companyDay(day) };
  const startTime = companyTime(day, start);
  return { scheduledDate: startTime, startTime, endTime: companyTime(day, start + 0.75) };
}

function historyOf(round: Round, day: number, status: string): Fields[] {
  // Two weeks before the visit, or two weeks before today if the visit is still to come: day -32
  // gives -46, and day 37 gives -14.
  const made = Math.min(day, 0) - 14;
  // scheduledDate stands after timesOf, so the plain day replaces the start time there.
  const created = {
    historyType: 'created',
    userAccessId: '61',
    date: companyTime(made, 9),
    ...timesOf(round, day),
    scheduledDate: companyDay(day),
    anyTime: round.start ? '0' : '1',
  };
  const by = { userAccessId: '65' };
  if (status === 'Open') return [created];
  if (status === 'Skipped')
    return [
      created,
      { ...by, historyType: 'comment', date: companyTime(day, 9), comment: 'Closed for a private event.' },
      { ...by, historyType: 'skipped', date: companyTime(day, 9.1) },
    ];
  return [
    created,
    { ...by, historyType: 'started', date: companyTime(day, 16) },
    { ...by, historyType: 'completed', date: companyTime(day, 16.7) },
  ];
}
