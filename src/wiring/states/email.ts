import { needsEmail } from './needs';
import { blank, frame, placeholder, screen, type StateTable } from './screen';

const composer = async () => (await import('@/Member/Email/Composer/email')).EmailController;
const viewEmail = async () => (await import('@/Member/Email/ViewEmail/viewEmail')).ViewEmailController;

export const email = {
  'member.email': screen('/email?type&module&bidId&cbId&preview', composer, {
    params: blank('savePref', 'imagePref', 'emailPref', 'followUpData', 'emailData', 'PDFService'),
    onEnter: needsEmail,
  }),
  'member.viewEmail': screen('/viewEmail', viewEmail, {
    params: blank('emailBody', 'logoSrc', 'photoSrc', 'isCKEditor'),
  }),

  'member.followUp': frame('/followUp'),
  'member.followUp.scheduled': screen('/scheduled', placeholder),
  'member.followUp.sent': screen('/sent', placeholder),
} satisfies StateTable;
