import { store } from '../../support/screens.ts';
import { open, type Step } from '../../tour/steps.ts';

export const followUp = {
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
export const composeFollowUp =
  (emailData: object = {}): Step =>
  async (phone) => {
    const params = { ...followUp, emailData: { ...followUp.emailData, ...emailData } };
    await store(phone, { history: JSON.stringify([{ name: 'member.email', params }]) });
    await phone.page.goto('about:blank');
    await open('member.email')(phone);
  };
