import { isInside } from '@/common/Navigation/isInside';
import type { IconName } from '@/common/Widgets/icon/icons';
import type { Flag, SessionUser } from '@/wiring/sessionUser';
import type { StateName } from '@/wiring/stateName';
import { blackList, bottomMenuStates } from './bottomMenuStates';

export type BottomMenuKey = 'schedule' | 'timesheet' | 'supervisor' | 'employees' | 'alerts';

export interface BottomMenuButton {
  name: string;
  /** The screen that a tap goes to. */
  state: StateName;
  icon: IconName;
  show: boolean;
  selected: boolean;
}

/** In the order they stand in the bar. */
export type BottomMenuButtons = Record<BottomMenuKey, BottomMenuButton>;

/** The screen on show, as far as the bottom bar depends on it. */
export interface Place {
  state: StateName | '';
  /** The screen was opened by a bottom button. */
  fromButton: boolean;
}

type Rights = Pick<SessionUser, 'isAppRestricted' | 'access_alerts'>;

export function bottomMenuButtons(place: Place, user: Rights, contactSupervisor: Flag): BottomMenuButtons {
  const { state } = place;
  const inSchedules = isInside(state, 'member.schedules');
  const area = inSchedules ? 'member.schedules' : 'member';
  return {
    schedule: {
      name: 'Schedule',
      state: 'member.schedules.schedule.list',
      icon: 'calendar_month',
      show: inSchedules,
      selected: isInside(state, 'member.schedules.schedule'),
    },
    timesheet: {
      name: 'Timesheet',
      state: 'member.schedules.timesheet.list',
      icon: 'schedule',
      show: inSchedules,
      selected: isInside(state, 'member.schedules.timesheet'),
    },
    supervisor: {
      name: 'Supervisor',
      state: `${area}.supervisor.contact`,
      icon: 'call',
      show: offersSupervisor(place, contactSupervisor),
      selected: state.includes('supervisor'),
    },
    employees: {
      name: 'Employee',
      state: 'member.schedules.employees',
      icon: 'call',
      show: false,
      selected: state.includes('employees'),
    },
    alerts: {
      name: 'Alerts',
      state: `${area}.alerts.list`,
      icon: 'notifications',
      show: user.isAppRestricted === '0' && user.access_alerts === '1',
      selected: state.includes('alerts'),
    },
  };
}

/** Not on the supervisor's settings, nor on the contact page when it is opened from there as a test. */
export function offersSupervisor({ state, fromButton }: Place, contactSupervisor: Flag): boolean {
  const isTest = isInside(state, 'member.supervisor.contact') && !fromButton;
  return contactSupervisor === '1' && !isInside(state, 'member.supervisor.settings') && !isTest;
}

export function showsBottomMenu(state: string, buttons: BottomMenuButtons): boolean {
  // The price page of every trade counts as one.
  const price = 'member.bids.bid.price';
  return (
    Object.values(buttons).some((button) => button.show) &&
    bottomMenuStates.some((name) => isInside(state, name)) &&
    !blackList.has(isInside(state, price) ? price : state)
  );
}
