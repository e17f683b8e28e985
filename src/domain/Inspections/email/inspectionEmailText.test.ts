/*
 * Checks that the placeholders of inspection e-mails are filled, first in single texts and then in
 * a whole template with a line break in its body.
 */
import { replaceHTMLTags, replaceInspectionEmailValues } from './inspectionEmailText';

/**
 * The null last name has to vanish without leaving the word "null" in the greeting.
 */
const ana = { firstName: 'Ana', lastName: null };
const clinic = { name: 'Harbor', buildingName: 'North Clinic', address: '1 Main St', city: 'Portland' };

it.each([
  ['Hi {First Name}{Last Name}, {First Name}!', clinic, 'Hi Ana, Ana!'],
  ['{Building Name}', clinic, 'North Clinic'],
  ['{Building Name}', { name: 'Harbor' }, 'Harbor'],
  ['{Building Address}', { ...clinic, zip: '97201' }, '1 Main St, Portland, 97201'],
  ['{Building Address}', { address: '1 Main St' }, '1 Main St,'],
  ['[{Building Address}]', {}, '[]'],
  ['{companyname} {CompanyName}', {}, 'Tom & $& {CompanyName}'],
  [null, clinic, ''],
])('fills %o for %o', (text, building, filled) => {
  // The company name holds "$&", which a plain string replacement would turn into the matched
  // placeholder, so it must come out unchanged.
  expect(replaceInspectionEmailValues(text, ana, building, 'Tom & $&')).toBe(filled);
});

it('breaks the lines of the template', () => {
  const template = { emailSubject: '{Building Name}', emailBody: 'Hello<br>{First Name}' };
  const filled = { emailSubject: 'Harbor', emailBody: 'Hello\nAna' };
  expect(replaceHTMLTags(ana, { name: 'Harbor' }, template, null)).toEqual(filled);
});
