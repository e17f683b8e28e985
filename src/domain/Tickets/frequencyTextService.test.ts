/*
 * Checks the letters written for masks of days, such as 62 = 32 + 16 + 8 + 4 + 2 for Monday to
 * Friday.
 */
import { FrequencyTextService } from './frequencyTextService';

const texts = new FrequencyTextService();

it.each([
  [62, 'M T W R F'],
  ['65', 'S S'],
  [128, 'S M T W R F S'],
  [0, ''],
  [-1, ''],
  ['weekly', ''],
])('writes the mask %j as "%s"', (mask, text) => {
  expect(texts.formJanitorialDaysText(mask)).toBe(text);
});

// Each mask is capped before the two are compared: 200 counts as 127, so 65 keeps both its days.
it.each([
  [127, 34, 'en', 'M F'],
  [62, 127, 'es-MX', 'L M X J V'],
  [65, 200, 'fr-CA', 'D S'],
  [127, 0, 'en', ''],
])('writes the days that task %i shares with ticket %i in %s', (task, ticket, language, text) => {
  expect(texts.formJanitorialDaysTextForTask(task, ticket, language)).toBe(text);
});
