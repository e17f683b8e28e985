/*
 * Records the proposal for bid 505 as sent twice, first to an address that returned it, then to
 * one where it was opened. The bid must exist before its sheet is made.
 */
import { proposalSheet } from '../../pages/mail/proposalSheet.ts';
import type { Site } from '../../site.ts';
import { sentProposalsOf } from '../../tables/email/histories.ts';
import { daysFromNow } from '../days.ts';
import { demoMail } from './demoMail.ts';

/** The proposal for the glass front came back from its first address. */
export function sentProposals(site: Site) {
  const { user, visible, send } = demoMail(site);
  const email = {
    report_id: '505',
    emailSubject: 'Brightside Cleaning Proposal: Glass front',
    emailMessage: 'Dear Ana,\n\nOur proposal for the windows of your laboratory is attached.\n\nThank you!',
  };
  // Made once, as both mails carry the same content.
  const content = proposalSheet(user, visible, 'window', '505');
  // Both mails date from one day ago. The status dates follow from there: 0.05 days, or 72
  // minutes, until the return and 4.8 hours until the opening.
  for (const recipient of [
    { emailAddress: 'lab@harbordental.example', statusType: 'Returned', statusDate: daysFromNow(-0.95) },
    { emailAddress: 'laboratory@harbordental.example', statusType: 'Opened', statusDate: daysFromNow(-0.8) },
  ])
    send(sentProposalsOf['Window'], email, [recipient], [{ name: 'Glass front.pdf', content }]);
}
