import { moduleLookupConst } from '@/wiring/tradeTable';
import type { EmailData } from './composerInputs';

export interface MailKind {
  /** The table of sent e-mails that counts today's. */
  history: string;
  /** The field of the account's limits that caps them. */
  limit: string;
}

const inspection = { history: 'Janitorial/InspectionEmail', limit: 'inspectionLimit' };

const proposals = Object.values(moduleLookupConst).map(({ key, navName, bidDB, emailHistoryTable }) => {
  const limit = `${key === 'disinfecting' ? navName : key}Limit`;
  return [navName, { history: `${bidDB}/${emailHistoryTable}`, limit }] as const;
});

/** The kinds of mail with a daily limit. A combined bid has none. */
export const mailKinds: ReadonlyMap<string, MailKind> = new Map<string, MailKind>([
  ['checklist', { history: 'Janitorial/ChecklistEmail', limit: 'checklistLimit' }],
  ['followUp', { history: 'Janitorial/FollowUpEmailHistory', limit: 'followUpLimit' }],
  ['inspection', inspection],
  ['inspectionReview', inspection],
  ['ticket', { history: 'Tickets/TicketEmail', limit: 'ticketLimit' }],
  ...proposals,
]);

/** A proposal's kind is the `navName` of its trade. */
export const kindOfMail = ({ type, module }: EmailData): string => (type === 'module' && module) || type;
