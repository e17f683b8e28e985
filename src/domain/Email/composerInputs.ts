import type { Id } from '@/common/Requests/resource';

/** The prepared text of an e-mail. "<br>" in the body marks a line break. */
export interface EmailPref {
  emailSubject?: string | null;
  emailBody?: string | null;
}

/** A follow-up's template, as the composer gets it. */
export interface FollowUpTemplate {
  id: Id;
  /** The sender, whose photo may go with the mail. */
  userAccessId: Id;
  useLogo: boolean;
  usePhoto: boolean;
}

/** What a PDF builder needs. The composer adds the key of the folder that the site takes attachments from. */
export interface PdfData {
  attachmentKey?: string;
  [field: string]: unknown;
}

/** What an e-mail is about. */
export interface EmailData {
  /** "module" is the proposal of one bid, whose trade `module` names. */
  type: 'checklist' | 'inspection' | 'inspectionReview' | 'ticket' | 'followUp' | 'module' | 'combinedBid';
  module?: string;
  itemId: Id;
  /** Addresses joined by ",". */
  recipients?: string | null;
  bccRecipients?: string | null;
  showBCC?: boolean;
  pdfData?: PdfData;
  pdfName?: string;
  isProposal?: boolean;
  isFollowUp?: boolean;
  imagePrefs?: FollowUpTemplate;
  /** Files that the site has stored for a follow-up. */
  attachments?: { name: string }[];
  /** These two are passed on to the site unread. */
  reviewOptions?: object;
  attachPDF?: unknown;
}

/** Makes an e-mail's attachment. Any result but a file means that the site has stored the PDF itself. */
export interface PdfBuilder {
  generatePDFForEmail(itemId: Id, pdfData: PdfData, module?: string): Promise<unknown>;
}

/** The back history keeps parameters as JSON, so a builder travels by its name. */
export type PdfBuilderName = 'TicketPrintService' | 'BidPrintService';

/** The parameters of `member.email` for a caller that has prepared the e-mail. */
export interface ComposerInputs {
  emailPref: EmailPref;
  emailData: EmailData;
  PDFService?: PdfBuilderName | null;
  /** Offers "Save" for a follow-up's template. */
  savePref?: boolean | null;
  /** Offers the company's logo and the sender's photo. */
  imagePref?: boolean | null;
}
