import type { HookResult, TargetState, Transition } from '@uirouter/angular';
import { hasFullInspectionAccess, maySeeChecklists } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import { HistoryService } from '@/common/Navigation/historyService';
import { isPublicScreen } from '@/common/Navigation/isPublicScreen';
import { redirect } from '@/common/Navigation/redirect';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { type StorageKey } from '../storageKeys';

// Entry hooks of screens whose record has no place in their URL, and so is missing after a reload or a visit
// to the web site.

const has = (change: Transition, names: string[]) => names.some((name) => change.params()[name]);
const storageOf = (change: Transition) => change.injector().get<LocalStorageService>(LocalStorageService);

/** What the user's sign-in opens. */
function home(change: Transition): TargetState {
  const { isAppRestricted } = change.injector().get<SignedInUser>(SignedInUser);
  return redirect(change, isAppRestricted ? 'member.schedules.schedule.list' : 'member.home');
}

/** Goes back when the screen is entered without any of these parameters. Where users have no way back, it leads home. */
export const needs =
  (...anyOf: string[]) =>
  (change: Transition): HookResult => {
    if (has(change, anyOf)) return true;
    const history = change.injector().get<HistoryService>(HistoryService);
    const isSignedIn = !!change.injector().get<SignedInUser>(SignedInUser).find();
    if (isSignedIn && !history.getHistory().length) return home(change);
    void history.goBack();
    return false;
  };

/**
 * As `needs`, but an id that was stored for the way back from the web site serves in place of the parameters. It
 * never overrules them: it may be left from a visit that did not take place.
 */
export const needsOrStored =
  (key: StorageKey<string>, id: string, record: string) =>
  (change: Transition): HookResult => {
    const storedId = storageOf(change).takeOnce(key);
    if (!storedId || has(change, [id, record])) return needs(id, record)(change);
    return change.targetState().withParams({ [id]: storedId });
  };

/** The composer is handed its e-mail, unless the URL names a bid whose proposal it can load. */
export function needsEmail(change: Transition): HookResult {
  if (['module', 'combinedBid'].includes(change.params()['type'])) return needs('bidId')(change);
  return needs(has(change, ['emailPref']) ? 'emailData' : 'emailPref')(change);
}

/** Without its area, a bid's options lead home. */
export function needsArea(change: Transition): HookResult {
  return has(change, ['areaInfo']) || home(change);
}

/** Without its ticket, the lists of a ticket's checklists lead home. */
export function needsTicket(change: Transition): HookResult {
  return has(change, ['ticketData']) || home(change);
}

/** Without their checklist, users get the list of them, if they may see that. */
export function insteadOfChecklist(change: Transition): TargetState {
  const user = change.injector().get<SignedInUser>(SignedInUser).find();
  return maySeeChecklists(user) ? redirect(change, 'member.checklists.list.checklists') : home(change);
}

/** The lists of follow-ups are of janitorial bids, at whatever building. */
export function needsFollowUpAccess(change: Transition): HookResult {
  const user = change.injector().get<SignedInUser>(SignedInUser).find();
  const maySee = user?.hasBuildingRestrictions === '0' && user.access_janitorial === '1';
  return maySee || home(change);
}

/** Who may not review a customer's inspections finds no tab that leads there, but may have the URL. */
export function needsReviewAccess(change: Transition): HookResult {
  const user = change.injector().get<SignedInUser>(SignedInUser).find();
  return hasFullInspectionAccess(user) || home(change);
}

/** A review is for everybody who has its link. Users who come to it from the app need their right. */
export function needsReviewLinkOrAccess(change: Transition): HookResult {
  if (isPublicScreen(change.to().name, change.params())) return true;
  const isSignedIn = !!change.injector().get<SignedInUser>(SignedInUser).find();
  // The screen itself sends strangers to the login screen.
  return isSignedIn ? needsReviewAccess(change) : true;
}
