import * as to from '../routes.ts';
import type { Row } from '../row.ts';
import { open, tap, tapText } from '../steps.ts';

// prettier-ignore
export const rows: Row[] = [
  { name: 'login/username', state: 'authenticate.login', shows: 'Forgot Username?', steps: [to.login] },
  { name: 'login/password', state: 'authenticate.login', shows: 'Forgot Password?', steps: [to.password] },
  { name: 'login/refused', state: 'authenticate.login', shows: 'Incorrect Password',
    steps: [to.password, tap('Log In')] },

  { name: 'recovery/email', state: 'authenticate.recover', shows: 'Mobile #', steps: [to.forgotUsername] },
  { name: 'recovery/mobile', state: 'authenticate.recover', shows: 'Mobile #',
    steps: [to.forgotUsername, tapText('Mobile #')] },
  { name: 'recovery/channel', state: 'authenticate.recover', shows: 'Text code to:', steps: [to.codeChannel] },
  { name: 'recovery/code', state: 'authenticate.recover', shows: 'Code sent to:', steps: [to.codeSent] },
  { name: 'recovery/newPassword', state: 'authenticate.recover', shows: 'Reset Password',
    steps: [to.codeSent, to.enterCode] },

  { name: 'signUp/contact', state: 'registration.account', shows: 'Step 1 of 2' },
  { name: 'signUp/incomplete', state: 'registration.account', shows: 'Please complete required fields',
    steps: [open('registration.account'), tap('Continue')] },
  { name: 'signUp/login', state: 'registration.account', shows: 'Step 2 of 2',
    steps: [to.signUpContact('Tidyhome')] },
  { name: 'signUp/summary', state: 'registration.summary', shows: 'Sign Up Now',
    steps: [to.signUpSummary('Tidyhome')] },
  { name: 'signUp/agreement', state: 'registration.agreement', shows: 'Agreement',
    steps: [to.signUpSummary('Tidyhome'), tap('User Agreement', 'link')] },
  { name: 'signUp/welcome', state: 'registration.welcome', shows: 'Welcome Nora', steps: [to.signedUp('Sparkle')] },
  { name: 'signUp/returning', state: 'registration.returning', shows: 'Good news!' },
  { name: 'signUp/password', state: 'registration.setup', shows: 'Reset Password',
    steps: [to.signedUp('Freshly'), to.followSentLink] },
  { name: 'signUp/expired', state: 'registration.setup', shows: 'has expired',
    steps: [open('registration.setup', '?hash=old&reset=1')] },
];
