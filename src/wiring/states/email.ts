/*
 * Declares the router states of the e-mail composer, the e-mail view and the follow-up lists.
 */
import { needsEmail, needsFollowUpAccess } from './needs';
import { blank, screen, type StateTable } from './screen';

const composer = async () => (await import('@/Member/Email/Composer/email')).EmailController;
const viewEmail = async () => (await import('@/Member/Email/ViewEmail/viewEmail')).ViewEmailController;

/**
 * With type "module" or "combinedBid" the composer needs only a bidId, which the URL carries. Any
 * other entry needs both emailPref and emailData, which are lost on a reload. The access check for
 * follow-ups sits on the abstract parent and so covers both lists.
 */
export const email = {
  'member.email': screen('/email?type&module&bidId&cbId&preview', composer, {
    params: blank('savePref', 'imagePref', 'emailPref', 'followUpData', 'emailData', 'PDFService'),
    onEnter: needsEmail,
  }),
  'member.viewEmail': screen('/viewEmail', viewEmail, {
    params: blank('emailBody', 'logoSrc', 'photoSrc', 'isCKEditor'),
  }),

  'member.followUp': screen(
    '/followUp',
    async () => (await import('@/Member/FollowUp/followUp')).FollowUpListsController,
    { abstract: true, onEnter: needsFollowUpAccess },
  ),
  'member.followUp.scheduled': screen(
    '/scheduled',
    async () => (await import('@/Member/FollowUp/Scheduled/followUpScheduled')).FollowUpScheduledController,
  ),
  'member.followUp.sent': screen(
    '/sent',
    async () => (await import('@/Member/FollowUp/Sent/followUpSent')).FollowUpSentController,
  ),
} satisfies StateTable;
