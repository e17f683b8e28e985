import type { AlertFilters } from '@/domain/Alerts/employeeAlertStatusService';

export interface AlertTypeChoice {
  label: string;
  /** What the server is asked for, and what the loaded rows are tested for. */
  filterParams: AlertFilters | null;
}

export const alertTypeChoices: readonly AlertTypeChoice[] = [
  { label: 'All', filterParams: null },
  { label: 'Late', filterParams: { alertType: 'Late' } },
  { label: 'Offsite Check In', filterParams: { alertType: 'Offsite', onCheckOut: 0 } },
  { label: 'Offsite Check Out', filterParams: { alertType: 'Offsite', onCheckOut: 1 } },
  { label: 'Denied GPS', filterParams: { alertType: 'Denied GPS' } },
  { label: 'Timed Out GPS', filterParams: { alertType: 'Timed Out GPS' } },
];

export interface AlertViewChoice {
  label: 'Active' | 'Archive';
  isArchived: 0 | 1;
}

export const alertViewChoices: readonly AlertViewChoice[] = [
  { label: 'Active', isArchived: 0 },
  { label: 'Archive', isArchived: 1 },
];

/** What the user has chosen above the list. It is stored whole, so its field names are a stored format. */
export interface AlertListFilters {
  alertDisplay: string;
  stateDisplay: AlertViewChoice['label'];
  isArchived: 0 | 1;
  searchValue: string;
  filterParams: AlertFilters | null;
}

export const defaultAlertFilters: AlertListFilters = {
  alertDisplay: 'All',
  stateDisplay: 'Active',
  isArchived: 0,
  searchValue: '',
  filterParams: {},
};
