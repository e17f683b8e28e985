import { msg } from '@/common/Utils/msg';
import { digitsOf } from '@/common/Widgets/phone/phoneFilter';
import type { AccountField, SignUpAccount } from '../signUpAccount';
import { isEmailAddress } from './isEmailAddress';

/** Why the form can't go on: the text of an error dialog, and the invalid fields. */
export interface Problem {
  message: string;
  marks: AccountField[];
  windowClass: string;
}

export function problem(message: string, ...marks: AccountField[]): Problem {
  return { message, marks, windowClass: 'accountErrorModal' };
}

export function invalidEmail({ email }: SignUpAccount): Problem {
  return problem(msg`${email}<br>is an invalid email`, 'email');
}

/** The first thing wrong with part 1 that can be told without the server. */
export function contactProblem(account: SignUpAccount): Problem | undefined {
  const required: AccountField[] = ['company', 'firstname', 'lastname', 'email', 'address', 'city', 'state'];
  const missing = missingFields(account, required, 'postal');
  return missing ?? (isEmailAddress(account.email) ? undefined : invalidEmail(account));
}

/** The same for part 2. */
export function signInProblem(account: SignUpAccount): Problem | undefined {
  const { phone, username, password, confirm } = account;
  const missing = missingFields(account, ['country', 'timezone', 'username', 'password', 'confirm'], 'phone');
  if (missing) return missing;
  if (digitsOf(phone).length < 10) return problem('Phone must have 10 digits', 'phone');
  if (/[^\w@.-]/.test(username)) {
    const symbols = 'hyphen(-), dot(.), at(@) and underscore(_)';
    return problem(`The only symbols allowed in Username are ${symbols}`, 'username');
  }
  if (username.length < 6) return problem('Username must have 6 characters', 'username');
  if (password !== confirm) return problem('Passwords must match', 'password', 'confirm');
  if (password.length < 6) return problem('Passwords must have 6 characters', 'password', 'confirm');
  return undefined;
}

/** A number without a digit is missing too, but is highlighted only when the others are there or it is empty. */
function missingFields(
  account: SignUpAccount,
  required: AccountField[],
  number: AccountField,
): Problem | undefined {
  const marks = required.filter((field) => !account[field]);
  if (!account[number] || (!marks.length && !digitsOf(account[number]))) marks.push(number);
  if (!marks.length) return undefined;
  const message = 'Please complete <span class="red">required</span> fields';
  return { message, marks, windowClass: 'requiredErrorModal' };
}

/** On-screen keyboards add a space after a word. In a password it may be intended. */
export function trimmed(account: SignUpAccount): SignUpAccount {
  const { password, confirm } = account;
  const fields = Object.entries(account).map(([field, text]) => [field, text.trim()]);
  return { ...(Object.fromEntries(fields) as SignUpAccount), password, confirm };
}
