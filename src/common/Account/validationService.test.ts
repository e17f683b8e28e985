/*
 * Feeds canned replies to the three checks of ValidationService and pins how each reply text turns
 * into a boolean or a rejection. A row names the check, the raw reply and the expected outcome,
 * and the screen is the login one, as nobody has signed in yet.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from './testing/signedInApp';
import { ValidationService } from './validationService';

const wifi = '<h1>Welcome to our Wi-Fi</h1>';
const company = {
  company: 'Tidy',
  phone: '5035550142',
  email: 'n@tidy.example',
  city: 'Salem',
  postal: '97',
};

// The checks lean different ways on odd replies: an empty one still counts as a duplicate account,
// while "TRUE" is no match for a username.
it.each([
  ['checkDuplicateAccount', 'false', false],
  ['checkDuplicateAccount', 'true', true],
  ['checkDuplicateAccount', '1', true],
  ['checkDuplicateAccount', '', true],
  ['checkDuplicateAccount', wifi, 'no answer'],
  ['checkDuplicateAccount', 'Known as account 12', true],
  ['matchUsername', 'true', true],
  ['matchUsername', 'TRUE', false],
  ['matchUsername', wifi, 'no answer'],
  ['checkDomain', 'an invalid domain', false],
  ['checkDomain', '', true],
  ['checkDomain', wifi, 'no answer'],
] as const)('%s takes %j for %j', async (check, reply, result) => {
  const { http } = await startApp({ screen: 'authenticate.login' });
  const validation = TestBed.inject(ValidationService);
  const checks = {
    checkDuplicateAccount: () => validation.checkDuplicateAccount(company),
    matchUsername: () => validation.matchUsername('nora.quinn'),
    checkDomain: () => validation.checkDomain('tidy.example'),
  };
  // Caught before the reply is flushed, so a rejection becomes a value that the table can compare.
  const answer = checks[check]().catch(() => 'no answer');
  (await sent(http, '/validation.php')).flush(reply);
  expect(await answer).toBe(result);
});
