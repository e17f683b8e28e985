/*
 * Pins down, with one table for each function, how stored currency symbols and date patterns are
 * turned into their final form.
 */
import { decodeCurrencySymbol } from './decodeCurrencySymbol';
import { dateOrder } from './dateOrder';

// 'kr 100' holds no character reference, so its digits survive.
it.each([
  ['&#36;', '$'],
  ['&#128;', '€'],
  ['&#8364;', '€'],
  ['R&#36;', 'R$'],
  ['&#36;U', 'U$'],
  ['kr 100', 'kr 100'],
  ['', ''],
])('the currency symbol %j is %j', (stored, symbol) => expect(decodeCurrencySymbol(stored)).toBe(symbol));

it.each([
  ['dd/mm/yyyy', 'DD/MM/YYYY'],
  ['DD/MM/YYYY', 'MM/DD/YYYY'],
  ['mm/dd/yyyy', 'MM/DD/YYYY'],
  [null, 'MM/DD/YYYY'],
])('the date pattern %j gives %s', (pattern, order) => expect(dateOrder(pattern)).toBe(order));
