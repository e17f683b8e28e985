import type { SessionUser } from './sessionUser';
import type { StateName } from './stateName';

/**
 * How long a key lives. Every start of the app passes through the login screen, so a key that is not kept
 * never outlives one run.
 * - always: survives every clearing
 * - signIn: survives the login screen and a log-out that keeps the credentials
 * - run: gone when the login screen opens and at every log-out. It says what is open, so each browser tab has its own
 *   value (`TabStorage`); the others are shared
 */
export type Lifetime = 'always' | 'signIn' | 'run';

export interface StorageKey<T> {
  readonly name: string;
  readonly form: 'text' | 'json';
  /** Only there to carry the type of the value. */
  readonly value?: T;
}

export interface HistoryEntry {
  name: StateName;
  params: Record<string, unknown>;
}

/** Where a list stood when the user left it for a record. */
export interface SavedListState {
  filters: unknown;
  listType?: 'checklist' | 'inspection' | 'ticket';
  headers?: unknown;
  scrollTop?: number;
  headerCount?: number;
}

/** Both lists of follow-ups use one key, and each ignores what the other has saved. */
export interface SavedFollowUpList extends SavedListState {
  kind: 'scheduled' | 'sent';
  /** Whose follow-ups were on show. */
  userAccessId: string;
  topIndex?: number;
}

/** The customer or prospect in hand. */
export interface CustomerInHand {
  id: string;
  name: string;
}

export interface DeviceData {
  id: string;
  isFCM: boolean;
}

/** A bid that was left for another one of its combined bid. */
export interface BidHistoryEntry {
  id: string;
  /** The trade's navigation name. */
  module: string;
  name?: string;
}

export interface ActiveBid {
  id?: string;
  frequencyid?: string;
  name?: string;
  buildingId?: string;
  customerId?: string;
  buildingName?: string;
  primaryBuilding?: string;
  buildingTypeId?: string;
}

const lifetimes = new Map<string, Lifetime>();

function declare<T>(name: string, form: StorageKey<T>['form'], lifetime: Lifetime = 'run'): StorageKey<T> {
  lifetimes.set(name, lifetime);
  return { name, form };
}

const text = <T extends string = string>(name: string, lifetime?: Lifetime) =>
  declare<T>(name, 'text', lifetime);
const json = <T>(name: string, lifetime?: Lifetime) => declare<T>(name, 'json', lifetime);

/** A key that isn't declared here, such as one of a page of the web site, lasts for one run. */
export const lifetimeOf = (name: string): Lifetime => lifetimes.get(name) ?? 'run';

/** The names of the keys of which each browser tab has its own value. */
export const keysOfTab = (): string[] =>
  [...lifetimes].filter(([, lifetime]) => lifetime === 'run').map(([name]) => name);

// Identity, run mode and device
export const userConst = json<SessionUser>('user', 'signIn');
export const userIdConst = text('userId', 'signIn');
export const usernameConst = text('username', 'signIn');
/** Names one sign-in of the phone app, at random. Exchanging its token doesn't change it. */
export const signInIdConst = text('signInId', 'signIn');
export const mobileAppConst = text<'Y' | 'N'>('mobileApp', 'always');
export const desktopAppConst = text<'Y' | 'N'>('isDesktopApp');
export const deviceDataConst = json<DeviceData>('deviceData', 'always');
export const gatheringGPSConst = text<'0' | '1'>('gatheringGPS', 'always');
export const incomingAlertConst = text('incomingAlert');
export const usernameExistsConst = text<'true' | 'false'>('usernameExists');
export const passResetConst = text('passReset');
export const selectedUserConst = text('selectedUser');
export const viewUserConst = text('viewUser');
export const pendingBidConst = text('onAppOpen_bidId');

// Navigation
export const historyConst = json<HistoryEntry[]>('history');
/** URL of the screen that was left for a page of the web site, while that page is open. */
export const handedOverFromConst = text('handedOverFrom');
export const listViewReturnConst = json<HistoryEntry>('listViewPage');
export const scheduleCreateConst = text('scheduleCreate');

// Bids, proposals and e-mail
export const bidSelectConst = json<{ selectedModule: string }>('bidSelectModule');
export const bidsConst = json<Record<string, ActiveBid>>('bids');
export const bidHistoryConst = json<BidHistoryEntry[]>('bidHistory');
export const bidModuleConst = text('bidModule');
export const previewConst = text('preview');
/** By proposal. */
export const unsavedChoicesConst = json<Record<string, object>>('unsavedChoices');
export const recipientConst = json<{ email: string; source: 'building' | 'cust' }>('recipient');
/** A checklist's ticks as JSON, or the URL of a site page. Each reader checks that it is of its own kind. */
export const goBackConst = text('goBack');
export const fromPriceWarningConst = text('fromPriceWarning');
export const navFromProposalOptionsConst = text('navFromProposalOptions');
/** The open bid's wage, which the web site's price page reads too. It names no bid, so the other key does. */
export const bidWageConst = text('bidWage');
export const bidOfWageConst = text('bidOfWage');
export const panesSelectedFloorConst = text('panesSelectedFloor');

// Returning to a list or record
export const savedFiltersConst = json<SavedListState>('savedFilters');
export const alertFilterConst = json<SavedListState>('alertFilter');
export const followUpFilterConst = json<SavedFollowUpList>('followUpFilter');
export const scheduleFilterConst = json<{ filters: unknown; customFilters: unknown }>('scheduleFilter');
export const selectedDateConst = text('selectedDate');
/** The work day on which the user chose that date. */
export const dateChosenOnConst = text('dateChosenOn');
export const employeeConst = text('selectedEmployeeId');
export const customerConst = json<CustomerInHand | null>('customer');
export const prospectConst = json<CustomerInHand | null>('prospect');
export const selectedInspectConst = json<unknown>('selectedInspect');
/** On the web site only. */
export const unsavedRatingsConst = json<unknown>('unsavedRatings', 'signIn');
export const inspViewAttachConst = text('inspViewAttachId');
export const ticketViewAttachConst = text('ticketViewAttachId');
export const checklistViewAttachConst = text('checklistViewAttachId');
export const ticketWorktypesConst = json<{ scrollYPos: number }>('ticketWorktypes');
export const listScrollLocationConst = json<number>('listScrollLocation');
export const historyScrollLocationConst = json<{ id: string | number; scrollLocation: number }>(
  'historyScrollLocation',
);
/** The sent e-mail whose attachment is being viewed. Ids repeat between histories, so it names its own. */
export const emailHistoryIdConst = json<{ module: string; id: string }>('emailHistoryId');

// Sign-up, on the web site only
export const affiliateConst = text('affiliateId');
export const referralIdConst = text('referralId');

/** Name of the password in the phone's secure store. It never stands in local storage. */
export const passwordConst = 'password';

/** Copied into a page of the web site when it opens in the in-app browser, and moved back when it closes. */
export const handedOverKeys = [
  'user',
  'userId',
  'username',
  'isApp',
  'mobileApp',
  'bidSelectModule',
  'preview',
  'bidModule',
  'bids',
  'goBack',
  'recipient',
  'fromPriceWarning',
  'bidHistory',
  'selectedUser',
  'viewUser',
  'onAppOpen_bidId',
  'ticketViewAttachId',
  'navFromProposalOptions',
] as const;

/**
 * What the web site's pages read and change. In a browser they have the app's local storage, and so find more there
 * than on a phone.
 */
export const siteKeys: readonly string[] = [
  ...handedOverKeys,
  customerConst.name,
  prospectConst.name,
  bidWageConst.name,
  listViewReturnConst.name,
  scheduleCreateConst.name,
  historyScrollLocationConst.name,
];
