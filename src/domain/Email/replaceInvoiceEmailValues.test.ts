/*
 * Checks that repeated placeholders are all filled, that their case matters, and that missing
 * values and a null text become empty.
 */
import { replaceInvoiceEmailValues } from './replaceInvoiceEmailValues';

it.each([
  ['{First Name} {First Name} {Last Name}|{first name}', 'Ann Ann |{first name}'],
  ['{Company Name} from <companyname>', 'Cash $& Carry from Brightside'],
  [null, ''],
])('fills %s', (text, filled) => {
  expect(replaceInvoiceEmailValues(text, { firstName: 'Ann', name: 'Cash $& Carry' }, 'Brightside')).toBe(
    filled,
  );
});
