/*
 * Checks which bottom buttons a screen gets and whether the bar shows at all. Each row of the
 * table runs the two functions as a pair: the buttons are built from state, user and contact flag,
 * then that same set decides about the bar, and the result is condensed to one string to compare.
 */
import type { Flag } from '@/wiring/sessionUser';
import type { StateName } from '@/wiring/stateName';
import { bottomMenuButtons, showsBottomMenu } from './bottomMenu';

const manager = { isAppRestricted: '0', access_alerts: '1' } as const;

/** The buttons in the bar, the selected one in brackets. */
function bar(state: string, { fromButton = false, contact = '1' as Flag, user = manager as object } = {}) {
  const buttons = bottomMenuButtons({ state: state as StateName, fromButton }, user, contact);
  if (!showsBottomMenu(state, buttons)) return 'none';
  const shown = Object.values(buttons).filter(({ show }) => show);
  return shown.map(({ name, selected }) => (selected ? `[${name}]` : name)).join(' ');
}

// Having a button to show isn't enough: on member.alerts.detail both Supervisor and Alerts are
// offered, yet there is no bar. The carpet price page is looked up in the black list as
// member.bids.bid.price. Names count by whole segments, so proposal2 isn't treated as proposal.
it.each([
  ['member.home', {}, 'Supervisor Alerts'],
  ['member.home', { contact: '0' as Flag }, 'Alerts'],
  ['member.home', { contact: '0' as Flag, user: { ...manager, access_alerts: '0' } }, 'none'],
  ['member.schedules.timesheet.detail', {}, 'Schedule [Timesheet] Supervisor Alerts'],
  [
    'member.schedules.schedule.list',
    { user: { ...manager, isAppRestricted: '1' } },
    '[Schedule] Timesheet Supervisor',
  ],
  ['member.supervisor.settings', {}, 'Alerts'],
  ['member.supervisor.contact', {}, 'Alerts'],
  ['member.supervisor.contact', { fromButton: true }, '[Supervisor] Alerts'],
  ['member.schedules.supervisor.contact', {}, 'Schedule Timesheet [Supervisor] Alerts'],
  ['member.alerts.detail', {}, 'none'],
  ['member.bids.bid.price.carpet', {}, 'none'],
  ['member.bids.bid.proposal', {}, 'none'],
  ['member.bids.bid.proposal2', {}, 'Supervisor Alerts'],
  ['member.customers.customer.tickets.list', {}, 'none'],
  ['member.contactUs', {}, 'none'],
])('on %s with %j the bar shows %s', (state, circumstances, shown) => {
  expect(bar(state, circumstances)).toBe(shown);
});
