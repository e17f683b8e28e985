import { joinAddresses } from '@/common/Widgets/emailChips/addresses';
import type { ComposerInputs, EmailData } from '../composerInputs';
import { kindOfMail } from '../mailKinds';
import type { BidEmail } from '@/domain/Bids/Proposals/bidPrintService';

/** What the user edits. */
export interface MailText {
  to: readonly string[];
  bcc: readonly string[];
  subject: string;
  message: string;
  useLogo: boolean;
  usePhoto: boolean;
}

/** An e-mail in the composer. */
export interface MailDraft extends MailText, Pick<ComposerInputs, 'emailData' | 'PDFService'> {
  /** A follow-up's pictures, where the account has them. */
  logo?: string;
  photo?: string;
}

/** The pieces keep their blanks. An empty one is no address, and could never be verified. */
const addressesOf = (text: string | null | undefined) =>
  (text ?? '').split(',').filter((piece) => piece.trim());

/** The e-mail that a screen of the app has prepared. */
export function preparedDraft({ emailPref, emailData, PDFService }: ComposerInputs): MailDraft {
  return {
    to: addressesOf(emailData.recipients),
    bcc: addressesOf(emailData.bccRecipients),
    subject: emailPref.emailSubject ?? '',
    message: (emailPref.emailBody ?? '').replaceAll('<br>', '\n'),
    useLogo: !!emailData.imagePrefs?.useLogo,
    usePhoto: !!emailData.imagePrefs?.usePhoto,
    emailData,
    PDFService,
  };
}

/** The proposal of one bid, as the web site has prepared it. */
export function proposalDraft({ emailPref, emailData }: BidEmail): MailDraft {
  return {
    ...preparedDraft({ emailPref, emailData, PDFService: 'BidPrintService' }),
    to: addressesOf(emailData.recipient),
    message: emailPref.emailBody ?? '',
  };
}

/** A combined proposal starts from the e-mail of its base bid. The print queue makes its PDF, so no builder runs. */
export function combinedDraft(email: BidEmail): MailDraft {
  const pdfName = `${(email.emailData.pdfName ?? '').split('.pdf')[0]}_cb.pdf`;
  const emailData: EmailData = { ...email.emailData, type: 'combinedBid', pdfName };
  return { ...proposalDraft(email), emailData, PDFService: null };
}

/** The job for the web site's mail page. */
export function outgoingEmail(draft: MailDraft, attachmentKey: string | null) {
  const { emailData } = draft;
  const ofFollowUp = <T>(value: T) => (emailData.isFollowUp ? value : null);
  return {
    type: kindOfMail(emailData),
    itemId: emailData.itemId,
    recipients: joinAddresses(draft.to),
    emailBCC: joinAddresses(draft.bcc) || null,
    subject: draft.subject,
    message: draft.message,
    attachmentKey,
    reviewOptions: emailData.reviewOptions ?? null,
    attachPDF: emailData.attachPDF ?? null,
    emailAttachmentPDF: emailData.isProposal ? emailData.pdfName : null,
    useLogo: ofFollowUp(draft.useLogo && !!draft.logo),
    usePhoto: ofFollowUp(draft.usePhoto && !!draft.photo),
    isAuto: ofFollowUp(0),
    userAccessId: ofFollowUp(emailData.imagePrefs?.userAccessId),
  };
}
