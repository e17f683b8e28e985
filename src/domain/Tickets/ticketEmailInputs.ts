import type { Id } from '@/common/Requests/resource';
import type { ComposerInputs } from '@/domain/Email/composerInputs';
import { moduleOf } from './workModel';

/** What the e-mail needs of a ticket. Rows of some lists call the number `number`. */
export interface MailedTicket {
  id?: Id | null;
  ticketNumber?: Id | null;
  number?: Id | null;
  moduleName?: string | null;
  inspectionId?: Id | null;
}

/** The e-mail of a ticket that the server has, as the composer starts it. */
export function ticketEmailInputs(id: Id, ticket: MailedTicket, companyName: string): ComposerInputs {
  const ticketNumber = ticket.ticketNumber ?? ticket.number;
  const text = `${companyName} Ticket (${ticketNumber}) Attached`;
  const module = moduleOf({ moduleName: ticket.moduleName ?? null });
  const pdfData = { id, module, isTemplate: false, ticketNumber, inspectionId: ticket.inspectionId || null };
  return {
    emailPref: { emailSubject: text, emailBody: text },
    emailData: { type: 'ticket', itemId: id, pdfData, pdfName: String(ticketNumber) },
    PDFService: 'TicketPrintService',
  };
}
