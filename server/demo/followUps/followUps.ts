/*
 * Creates two open bids with a plan of follow-ups, and a history of follow-up mails for these and
 * for older bids that are gone. Planned dates are calendar days counted from today, while sent
 * mails and the bids themselves are dated in steps of 24 hours. The wording comes from
 * globalTemplates and is filled in for a customer by textsFor, both for a bid's settings and for
 * the history. The bids have to be added first, because their customers are looked up through
 * them.
 */
import type { Site } from '../../site.ts';
import type { Fields, Row } from '../../store/table.ts';
import { janitorialBid } from '../../tables/bids/tables.ts';
import { customer } from '../../tables/customers/tables.ts';
import { sentFollowUps } from '../../tables/email/histories.ts';
import { recordSent } from '../../tables/email/recordSent.ts';
import { createUserTemplates } from '../../tables/followUps/actions.ts';
import { followUpPrefs, followUps } from '../../tables/followUps/tables.ts';
import { globalTemplates } from '../../tables/followUps/templates.ts';
import { brightside } from '../account/people.ts';
import { addDemoBid, type DemoBid } from '../bids/bids.ts';
import { measureBid, type Room } from '../bids/measurements.ts';
import { calendarDay, daysFromNow } from '../days.ts';

const master = '61';
const office = 'office@brightside.example';
const [hilltop, parkview] = ['521', '522'];

const bid = (name: string, customerId: string): DemoBid => [
  'Janitorial',
  name,
  master,
  customerId,
  { buildingTypeId: 1, fields: { frequencyid: 3 }, areaIds: [1, 3, 6] },
];

/** Both are offices of one kind. */
const rooms: Room[][] = [
  [['Reception', 1, 40, 30, 'hardwax']],
  [
    ['Office', 20, 15, 14, 'carpet'],
    ['Meeting room', 2, 24, 18, 'carpet'],
  ],
  [['Restroom', 4, 14, 10, 'hardnonwax']],
];

/**
 * A day of null leaves the follow-up without a date. The fields replace the usual settings of
 * demoFollowUps.
 */
type Plan = [type: string, day: number | null, fields?: Fields];

/** By bid, in days from today. One that is off has gone out already, or isn't wanted. */
const plans: Record<string, Plan[]> = {
  [hilltop]: [
    ['opportunity', -40, { selected: '0' }],
    ['walkthrough', -33, { selected: '0' }],
    ['first', 2],
    ['second', 7],
    ['third', 21, { autoSend: '0', remind: '1', remindByEmail: '1', remindDate: daysFromNow(20) }],
    ['additional', null, { selected: '0' }],
  ],
  [parkview]: [
    ['opportunity', -30, { selected: '0' }],
    ['walkthrough', -3, { autoSend: '0' }],
    ['first', -1, { autoSend: '0' }],
    ['second', 0, { autoSend: '0' }],
    ['third', 14],
    ['additional', 60],
  ],
};

interface Sent {
  followUpType: string;
  daysAgo: number;
  statusType: string;
  reportId: string;
}

/**
 * These repeat what plans says is past: daysAgo 33 is the walkthrough at -33. Change both
 * together, or the history and the plan disagree.
 */
const sent: Sent[] = [
  { followUpType: 'walkthrough', daysAgo: 33, statusType: 'Opened', reportId: hilltop },
  { followUpType: 'opportunity', daysAgo: 40, statusType: 'Delivered', reportId: hilltop },
  { followUpType: 'opportunity', daysAgo: 30, statusType: 'Returned', reportId: parkview },
];

/** These bids are gone; their customers had all six follow-ups. */
const lostTo = ['14', '17', '21', '26', '33'];

export function demoFollowUps(site: Site) {
  const records = site.records(brightside);
  // The bid is made 42 days ago, before its first follow-up at 40; the other one 31 days ago,
  // before its follow-up at 30.
  addDemoBid(records, bid('Hilltop evenings', '19'), hilltop, daysFromNow(-42));
  addDemoBid(records, bid('Parkview weekends', '31'), parkview, daysFromNow(-31));
  for (const id of [hilltop, parkview]) measureBid(records, 'Janitorial', id, rooms);
  createUserTemplates(records, master);
  // Goes from the bid to its customer by linkId, so it works for stored bids alone. The lost ones
  // need another way.
  const customerOf = (reportId: string) =>
    records.get(customer, records.get(janitorialBid, reportId)!['linkId'])!;

  for (const [reportId, plan] of Object.entries(plans)) {
    const to = customerOf(reportId);
    for (const [followUpType, day, fields] of plan) {
      const sendDate = day === null ? null : calendarDay(day);
      const usual = { selected: '1', autoSend: '1', remindEmail: office, useSecondaryBuilding: '0' };
      // The plan's fields come last and so win over the usual ones. The third follow-up of hilltop
      // ends up with autoSend 0 and a reminder, though still selected.
      records.create(followUps, { reportId, followUpType, sendDate, ...usual, ...fields });
    }
    // The template's id is left out, so that the copy becomes a row of its own for this bid
    // instead of clashing with others. The filled texts then replace those with placeholders.
    for (const { id: _, ...template } of globalTemplates) {
      const own = { userAccessId: master, reportId, sendEmail: to['email'], sendBcc: office };
      records.create(followUpPrefs, { ...template, ...textsFor(to, template), ...own });
    }
  }

  // Customer and bid name are handed in rather than looked up, because the lost bids have no row
  // to read them from.
  const record = ({ followUpType, daysAgo, statusType, reportId }: Sent, to: Row, bidName: unknown) => {
    // A followUpType without a template would fail on the next line, so the types in sent must be
    // among those of globalTemplates.
    const template = globalTemplates.find((each) => each.followUpType === followUpType)!;
    const { sendSubject, sendMessage } = textsFor(to, template);
    const email = {
      userAccessId: master,
      emailDate: daysFromNow(-daysAgo),
      emailSubject: sendSubject,
      emailMessage: sendMessage,
      reportId,
      followUpType,
      isAuto: followUpType === 'opportunity' ? '0' : '1',
      bidName,
      buildingName: to['name'],
      buildingLabel: 'Customer',
    };
    const recipients = [{ emailAddress: to['email'], sendType: 'To', statusType }];
    recordSent(records, sentFollowUps, { email, recipients, fileNames: [] });
  };
  for (const each of sent) {
    record(each, customerOf(each.reportId), records.get(janitorialBid, each.reportId)!['reportname']);
  }
  for (const [at, id] of lostTo.entries()) {
    const to = records.get(customer, id)!;
    for (const [step, { followUpType }] of globalTemplates.entries()) {
      // Steps 0 and 3 stay at Delivered, the others were opened.
      const statusType = step % 3 ? 'Opened' : 'Delivered';
      // Later steps are nearer to today, nine days apart. The first customer's run from 250 to 205
      // days ago, the second's from 310 to 265, so with six steps the customers don't overlap.
      const daysAgo = 250 + at * 60 - step * 9;
      record({ followUpType, daysAgo, statusType, reportId: '' }, to, `${String(to['name'])} nightly`);
    }
  }
}

/**
 * A placeholder is matched as a whole, with its braces and comma: for customer 19, whose contact
 * is Ana, "{Dear First Name,}" becomes "Dear Ana,". One that isn't listed here stays in the text
 * as it is.
 */
function textsFor(to: Row, { sendSubject, sendMessage }: Record<'sendSubject' | 'sendMessage', string>) {
  const values = {
    '{Dear First Name,}': `Dear ${to['firstName']},`,
    '{Thanks First Name,}': `Thanks ${to['firstName']},`,
    '{Company Name}': to['name'],
    '{User Company Name}': 'Brightside Cleaning',
    '{User First Name}': 'Maria',
    '{User Last Name}': 'Alvarez',
    '{User Mobile Or Email}': office,
  };
  const fill = (text: string) =>
    Object.entries(values).reduce((filled, [name, value]) => filled.replaceAll(name, String(value)), text);
  return { sendSubject: fill(sendSubject), sendMessage: fill(sendMessage) };
}
