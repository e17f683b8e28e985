/*
 * Checks the rules of the sign-up form, of e-mail addresses and of password links, without any
 * page. The form tests start from one good account and change a few fields, so a message can only
 * come from the change.
 */
import { contactProblem, signInProblem, trimmed } from './Account/accountRules';
import { isEmailAddress } from './Account/isEmailAddress';
import { isResetLink } from './Setup/setupRules';
import { emptyAccount, type SignUpAccount } from './signUpAccount';

/**
 * Sits close to the limits on purpose: the password has exactly six characters, one of them a
 * space, the username uses the permitted symbols, and the job title stays empty.
 */
const good: SignUpAccount = {
  ...emptyAccount,
  company: 'Tidy',
  firstname: 'Nora',
  lastname: 'Quinn',
  email: 'nora@tidy.example',
  address: '1 Elm',
  city: 'Salem',
  state: 'Oregon',
  postal: 'M5K',
  phone: '(503) 555-0142',
  country: '1',
  timezone: '4',
  username: 'n.q-1_@',
  password: 'abc 12',
  confirm: 'abc 12',
};

const problemOf = (change: Partial<SignUpAccount>) => {
  const account = trimmed({ ...good, ...change });
  // The contact data come first, and the sign-in data are looked at only when those have no
  // problem.
  return contactProblem(account) ?? signInProblem(account);
};

it('finds nothing wrong with a filled form, job title or not', () => {
  expect(problemOf({ username: ' nora.q ' })).toBeUndefined();
});

// Rows with two mistakes show which one is told first. With the nine digits of "(503) 555-014" and
// the username "a", only the phone is marked.
it.each<[Partial<SignUpAccount>, string, string[]]>([
  [{ postal: 'ABC' }, 'required', ['postal']],
  [{ company: ' ', postal: 'ABC' }, 'required', ['company']],
  [{ city: '', postal: '', email: 'x' }, 'required', ['city', 'postal']],
  [{ email: '<b>@x_y' }, '&lt;b&gt;@x_y<br>is an invalid email', ['email']],
  [{ phone: 'none' }, 'required', ['phone']],
  [{ phone: '(503) 555-014', username: 'a' }, 'Phone must have 10 digits', ['phone']],
  [{ username: 'a b' }, 'The only symbols allowed', ['username']],
  [{ username: 'ab.cd' }, 'Username must have 6 characters', ['username']],
  [{ password: 'abc', confirm: 'abc ' }, 'Passwords must match', ['password', 'confirm']],
  [{ password: 'abc12', confirm: 'abc12' }, 'Passwords must have 6 characters', ['password', 'confirm']],
])('with %j says "%s" and marks %j', (change, message, marks) => {
  expect(problemOf(change)).toMatchObject({ message: expect.stringContaining(message) as string, marks });
});

it('tells e-mail addresses by their form', () => {
  // A name of 64 characters is the longest allowed. In the third address the name holds two
  // backslashes, which are removed as a pair before the check.
  const sound = ["o'neil+x@a-b.co", `${'a'.repeat(64)}@b`, 'a\\\\b@c.d', '"nora quinn"@c.d'];
  // Each name breaks one rule. The single backslash has no partner to go with, "a@b" makes a
  // second @ in the address, and 65 characters are one too many.
  const badNames = ['', '.a', 'a.', 'a..b', 'a b', 'a\\b', '"a b', 'a@b', 'a'.repeat(65)];
  const unsound = [...badNames.map((name) => `${name}@c.d`), 'a', 'a@', 'a@b_c.d'];
  // The filter keeps the order, so one comparison shows both that the sound ones pass and that the
  // others don't.
  expect([...sound, ...unsound].filter(isEmailAddress)).toEqual(sound);
});

// A value such as 0 still counts as a reset, as one character after the equals sign is enough. In
// "hash=reset" the word is a value and doesn't follow a ? or &.
it.each([
  ['?hash=1&reset=0', true],
  ['?reset&hash=1', true],
  ['?hash=1&reset', true],
  ['?reset=&hash=1', false],
  ['?hash=reset', false],
])('a link with %s resets a password: %s', (query, isReset) => {
  expect(isResetLink(`/registration/setup${query}`)).toBe(isReset);
});
