/*
 * Declares the supervisor screens, which hang both below the member area and below the schedules.
 * Both places use the same loaders, while each call of `screen` makes a view of its own.
 */
import { screen, type LoadScreen, type StateTable } from './screen';

const around: LoadScreen = async () =>
  (await import('@/Member/Supervisor/supervisorSettings')).SupervisorSettingsController;
const settings: LoadScreen = async () =>
  (await import('@/Member/Supervisor/Settings/settings')).SupervisorController;
const contact: LoadScreen = async () =>
  (await import('@/Member/Supervisor/Contact/contact')).SupervisorContactController;
/**
 * `fromButton` is false unless the caller passes it, in both places.
 */
const opener = { params: { fromButton: false } };

export const supervisor = {
  'member.supervisor': screen('/supervisor', around, { abstract: true }),
  'member.supervisor.settings': screen('/settings', settings),
  'member.supervisor.contact': screen('/contact', contact, opener),

  'member.schedules.supervisor': screen('/supervisor', around, { abstract: true }),
  'member.schedules.supervisor.contact': screen('/contact', contact, opener),
} satisfies StateTable;
