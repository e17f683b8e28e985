import { isMaintenancePage } from '@/common/Account/Steps/isMaintenancePage';
import type { RequestFailure } from '@/common/Requests/requestFailure';

export const signInTexts = {
  loggedOut: 'Logged out',
  keepsRefusing:
    'You were logged out because the server keeps refusing the app’s requests. Please try again later.',
  keepsExpiring:
    'You were logged out because each login expires at once. Check the date and time on this phone, then log in again.',
  noUsername: 'Sorry, no match for Username',
  wrongPassword: 'Incorrect Password',
  needsConnection: 'Internet connection required',
  notReached: 'The server could not be reached. Please try again.',
  maintenance: 'The service is in maintenance. Please try again in a few minutes.',
  passwordNotChanged:
    'Your password could not be changed. Please try again, or go back to the login and ask for a new code.',
  passwordChanged:
    'Your password has been changed, but the login failed. Please go back to the login and try it there.',
  passwordUnconfirmed: 'Your password may have been changed, but the login got no answer. Please try again.',
  passwordMayBeChanged:
    'Your password may have been changed already. Please go back to the login and try the one that you chose first.',
};

/** Why a request got nowhere. A refusal comes in the server's words, such as that of too many tries. */
export function troubleOf({ kind, status, message, body }: RequestFailure): string {
  if (isMaintenancePage(body)) return signInTexts.maintenance;
  return kind === 'refused' && status < 500 ? message : signInTexts.notReached;
}

/** Only a server that answers has an opinion on the password. */
export function reasonOf({ kind, status }: RequestFailure): string {
  return kind !== 'refused' || status >= 500 ? signInTexts.notReached : signInTexts.wrongPassword;
}
