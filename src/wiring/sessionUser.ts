export type Flag = '0' | '1';

export type AccessArea =
  | 'customers'
  | 'prospects'
  | 'tickets_full'
  | 'tickets_mobile'
  | 'inspections_full'
  | 'inspections_mobile'
  | 'schedules_full'
  | 'schedules_view_all'
  | 'timekeeping_full'
  | 'timekeeping_view_all'
  | 'employees_full'
  | 'employees_read_only'
  | 'checklists_full'
  | 'checklists_read_only'
  | 'reports_checklists'
  | 'supervisor'
  | 'alerts'
  | 'alarms_full'
  | 'alarms_read_only'
  | 'checkIn_general'
  | 'checkIn_travel'
  | 'contactInfo';

export type AccessTrade =
  'janitorial' | 'carpet' | 'maidService' | 'moving' | 'construction' | 'tile' | 'window' | 'disinfect';

export type AccessFlags = Partial<Record<`access_${AccessArea | AccessTrade}`, Flag>>;

export type Language = 'en' | 'es-MX' | 'fr-CA';

/** The signed-in user as the sign-in page returns it, less the password. Flags are texts. */
export interface SessionUser extends AccessFlags {
  token: string;
  userid: string;
  userAccessId: string;
  employeeId: string;
  firstName: string;
  lastName: string;
  companyname: string;
  logo?: string;
  country?: string;
  /** "master" owns the account. */
  role: string;
  language: Language;
  unitType?: string;
  /** The separators in the figures of bids. */
  numFormatThou_bid?: string;
  numFormatDec_bid?: string;
  trackGPS?: Flag;
  /** The account adjusts what the janitorial price generator suggests. */
  applyAdjustments?: Flag;
  /** "Staff/Support" for those who may use the whole app. */
  employeeType?: string;
  /** Staff who may use only schedules and timesheets. */
  isAppRestricted?: Flag;
  hasBuildingRestrictions?: Flag;
  askFollowUp?: Flag;
}
