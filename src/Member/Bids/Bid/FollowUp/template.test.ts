/*
 * Checks which level a follow-up's template is taken from and when its placeholders are filled.
 * The rows below stand for the global, the user's and the bid's level, and differ in subject and
 * pictures so that a result shows its source. `templateOf` comes first and fills in the sender,
 * then `addressedTo` takes its result and fills in the customer.
 */
import type { EmployeeOfLogin } from '@/domain/Employees/employee';
import type { FollowUpPrefs } from '@/domain/FollowUps/followUpPrefsService';
import { addressedTo, templateOf, type Sender } from './template';

const row = (fields: Partial<FollowUpPrefs>): FollowUpPrefs => ({
  id: '1',
  followUpType: 'first',
  useLogo: '0',
  usePhoto: '0',
  ...fields,
});
const global = row({ sendSubject: 'Global', useLogo: '1' });
const user = row({ sendSubject: 'Own', usePhoto: '1' });
const custom = row({ ...user, useCustom: '1' });
const bid = row({ id: '9', userAccessId: '61', sendSubject: 'Bid', sendEmail: 'ann@x.example' });
const maria = { firstName: 'Maria', mobile: '5035550142', email: 'maria@x.example' } as EmployeeOfLogin;
/**
 * In a replacement string of `String.replace`, `$&` means the matched text, so this name shows
 * whether it gets through literally.
 */
const sender: Sender = { companyName: 'Bright $& Side', employee: maria };

// Texts and pictures are chosen apart. In the third case the user's row isn't custom, so the
// subject is the global one, yet the logo is off as in the user's row, although the global row has
// it on.
it.each([
  [
    { global: [global], user: [user], bid: [bid] },
    { sendSubject: 'Bid', id: '9', usePhoto: false },
  ],
  [
    { global: [global], user: [custom], bid: [] },
    { sendSubject: 'Own', usePhoto: true },
  ],
  [
    { global: [global], user: [user], bid: [] },
    { sendSubject: 'Global', useLogo: false, usePhoto: true },
  ],
  [
    { global: [global], user: [], bid: [] },
    { sendSubject: 'Global', useLogo: true },
  ],
  [
    { global: [], user: [], bid: [] },
    { sendSubject: '', sendMessage: '', useLogo: false },
  ],
])('takes the template of %o', (levels, template) => {
  expect(templateOf('first', levels, sender)).toMatchObject(template);
});

it('fills in the sender at once, and the customer when the bid gets its own template', () => {
  const sendMessage =
    '{Dear First Name,} {Company Name}{Last Name}, {User Company Name}: {User Mobile Or Email}';
  const levels = { global: [row({ sendMessage })], user: [], bid: [] };
  const template = templateOf('first', levels, sender);
  expect(template.sendMessage).toBe(
    '{Dear First Name,} {Company Name}{Last Name}, Bright $& Side: (503) 555-0142',
  );
  const ann = {
    email: 'ann@x.example',
    firstName: 'Ann',
    companyName: 'Harbor',
    useSecondaryBuilding: '0',
  } as const;
  expect(addressedTo(ann, template, sender)).toMatchObject({
    sendMessage: 'Dear Ann, Harbor, Bright $& Side: (503) 555-0142',
    sendEmail: 'ann@x.example',
    sendBcc: 'maria@x.example',
  });
  // Without a first name the whole greeting goes, comma included, and just the space after it is
  // left.
  expect(addressedTo({ ...ann, firstName: '' }, template, sender).sendMessage).toMatch(/^ Harbor/);

  const withoutMobile = { ...sender, employee: { ...maria, mobile: null } as unknown as EmployeeOfLogin };
  expect(templateOf('first', levels, withoutMobile).sendMessage).toMatch(/maria@x.example$/);
});
