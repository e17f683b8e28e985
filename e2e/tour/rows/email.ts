import { store } from '../../support/screens.ts';
import { demoTicket, openTicket } from '../../tickets/support/demoTickets.ts';
import type { Row } from '../row.ts';
import { fill, inTurn, open, tap, type Step } from '../steps.ts';

const history = openTicket(demoTicket.lobby, 'History');
const sent = inTurn(history, tap(/emailed/));

const followUp = {
  savePref: true,
  imagePref: true,
  emailPref: { emailSubject: 'Thanks for the opportunity', emailBody: 'Dear Ann,<br><br>Thank you!' },
  emailData: {
    type: 'followUp',
    isFollowUp: true,
    showBCC: true,
    recipients: 'ann@harbordental.example',
    attachments: [{ name: 'References.pdf' }, { name: 'Prices.xlsx' }],
    imagePrefs: { userAccessId: '61', useLogo: true, usePhoto: false },
  },
};

/** After a reload the composer has no e-mail and goes back, here to an entry that has one. */
const composeFollowUp: Step = async (phone) => {
  await store(phone, { history: JSON.stringify([{ name: 'member.email', params: followUp }]) });
  await phone.page.goto('about:blank');
  await open('member.email')(phone);
};

// prettier-ignore
export const rows: Row[] = [
  { name: 'email/ticket', state: 'member.email', user: 'master', shows: 'ann@harbordental.example',
    steps: [history, tap('Email'), fill({ To: 'ann@harbordental.example,' })] },
  { name: 'email/proposal', state: 'member.email', user: 'master', shows: 'Main Street nightly.pdf',
    steps: [open('member.email', '?type=module&module=janitorial&bidId=501')] },
  { name: 'email/followUp', state: 'member.email', user: 'master', shows: 'Logo is included', steps: [composeFollowUp] },
  { name: 'email/sent', state: 'member.tickets.ticket.ticketHistory', user: 'master', shows: 'Entrance.jpg', steps: [sent] },
  { name: 'email/legend', state: 'member.tickets.ticket.ticketHistory', user: 'master', shows: 'email opened by recipient',
    steps: [sent, tap('What the statuses mean')] },
  { name: 'email/body', state: 'member.viewEmail', user: 'master', shows: 'keep the floor clear',
    steps: [sent, tap(/Attached$/)] },
];
