import { goneText, type RequestFailure } from '@/common/Requests/requestFailure';

/**
 * Why a change was set aside, in a sentence for its author. A server's own words may name tables and ids; they are
 * kept where they can say what to do, as in "Enter an email address".
 */
export function refusalReason({ kind, status, message }: RequestFailure, isRefused: boolean): string {
  if (!isRefused) return kind === 'notReached' ? message : 'The server did not confirm it';
  if (status === 401 || status === 403) return 'You are not allowed to do this';
  if (status === 404 || status === 410) return goneText;
  return message;
}
