/*
 * Lists the alert screens for the tour: the list, its menus, and the details of different types of
 * alert. Most detail rows first narrow the list to one type and then tap a person, because the
 * same name turns up under several types. Rows without steps rely on their state's URL. Some
 * screens appear twice, once under member.alerts and once under member.schedules.alerts.
 */
import type { Row } from '../row.ts';
import { inTurn, open, see, tap, tapText } from '../steps.ts';

/**
 * Seeing "Late" first means that the list has its data before a menu is opened or a person is
 * tapped.
 */
const list = inTurn(open('member.alerts.list'), see('Late'));
/**
 * Works from the unfiltered list only, as the button's name includes the current choice, "All".
 * The type may be part of the menu item's name, so it must fit just one item.
 */
const listOf = (type: string) =>
  inTurn(list, tap('Alert type: All'), ({ page }) => page.getByRole('menuitem', { name: type }).click());

// prettier-ignore
export const rows: Row[] = [
  { name: 'alerts/list', state: 'member.alerts.list', user: 'master', shows: 'Luis Romero' },
  { name: 'alerts/listInSchedules', state: 'member.schedules.alerts.list', user: 'master', shows: 'Luis Romero' },
  { name: 'alerts/options', state: 'member.alerts.list', user: 'master', shows: 'Mark Read',
    steps: [list, tap('Options')] },
  { name: 'alerts/archive', state: 'member.alerts.list', user: 'master', shows: 'Late',
    steps: [list, tap('View: Active'), ({ page }) => page.getByRole('menuitem', { name: 'Archive' }).click()] },
  { name: 'alerts/late', state: 'member.alerts.detail', user: 'limited', shows: '15 min. late',
    steps: [listOf('Late'), tapText('Luis Romero')] },
  { name: 'alerts/inspection', state: 'member.alerts.detail', user: 'master', shows: 'View Inspection',
    steps: [listOf('Late'), tapText('Emma Tremblay')] },
  { name: 'alerts/offsiteCircle', state: 'member.alerts.detail', user: 'master', shows: 'yards away',
    steps: [listOf('Offsite Check In'), tapText('Luis Romero')] },
  { name: 'alerts/offsiteBlock', state: 'member.alerts.detail', user: 'master', shows: 'miles away',
    steps: [listOf('Offsite Check Out'), tapText('Luis Romero')] },
  { name: 'alerts/detailInSchedules', state: 'member.schedules.alerts.detail', user: 'master', shows: 'Workday',
    steps: [open('member.schedules.alerts.list'), see('Late'), tap('Alert type: All'),
      ({ page }) => page.getByRole('menuitem', { name: 'Timed Out GPS' }).click(), tapText('Luis Romero')] },
];
