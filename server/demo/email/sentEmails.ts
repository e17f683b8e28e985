/*
 * Records two sent mails, a ticket for its customer and a day sheet for the crew, and then notes
 * both in the history of their tickets. The mails come first because the ticket entries need the
 * ids that send gives back. Tickets 701 and 702 must exist and be visible to the sender by then.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { ticketSheet } from '../../pages/mail/ticketSheet.ts';
import type { Site } from '../../site.ts';
import { sentDaySheets } from '../../tables/email/histories.ts';
import { ticketMail } from '../../tables/email/mailKinds.ts';
import { ticket, ticketHistory } from '../../tables/tickets/tables.ts';
import { daysFromNow } from '../days.ts';
import { demoMail } from './demoMail.ts';

/** The first ticket went to its customer, the second to the crew on a day sheet. */
export function sentEmails(site: Site) {
  const { user, records, visible, date, send } = demoMail(site);
  const [first, second] = ['701', '702'].map((id) => visible.get(ticket, id)!);
  const sender = { userAccessId: user.accessId };

  // The subject and message given here come after what ticketMail.about yields, so they replace
  // its fields of the same name.
  const emailId = send(
    ticketMail,
    {
      ...ticketMail.about(first, visible),
      emailSubject: `${user.company['companyname']} Ticket (${first['ticketNumber']}) Attached`,
      emailMessage:
        'Hello,\n\nThe ticket for the lobby is attached. Please keep the floor clear that evening.\n\nThank you!',
    },
    [
      { emailAddress: 'frontdesk@harbordental.example', statusType: 'Opened', statusDate: daysFromNow(-0.9) },
      { emailAddress: 'facilities@harbordental.example', statusType: 'Returned' },
      { emailAddress: 'office@brightside.example', sendType: 'Bcc', statusType: 'Delivered' },
    ],
    [
      ticketSheet(user, visible, first),
      { name: 'Entrance.jpg', content: readFileSync(join(import.meta.dirname, '../images/building.jpg')) },
    ],
  );
  // The day sheet is the second ticket's own sheet under another file name; the spread keeps its
  // content.
  const daySheetEmailId = send(
    sentDaySheets,
    { emailSubject: 'Day sheet', emailMessage: 'Your tickets for tomorrow are attached.' },
    [{ emailAddress: 'crew@brightside.example', statusType: 'Delivered' }],
    [{ ...ticketSheet(user, visible, second), name: 'Day sheet.pdf' }],
  );

  // Both entries share sender, type and date but point to their mail through different fields:
  // emailId with statusType for a ticket, daySheetEmailId with daySheetStatusType for a day sheet.
  // The statuses are written out again here, so keep them in line with the recipients above.
  const entry = { ...sender, type: 'emailed', date };
  records.create(ticketHistory, { ...entry, ticketId: first['id'], emailId, statusType: 'Opened' });
  records.create(ticketHistory, {
    ...entry,
    ticketId: second['id'],
    daySheetEmailId,
    daySheetStatusType: 'Delivered',
  });
}
