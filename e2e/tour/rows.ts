import * as to from './routes.ts';
import { open, search, tap, tapText, type Step } from './steps.ts';

export interface Row {
  /** Area and screen. It chooses the row on the command line, and names its screenshot. */
  name: string;
  state: string;
  /** Who is signed in; nobody unless given. */
  user?: string;
  /** A text that is there once the screen has its data. */
  shows: string;
  /** The way there, when the state's URL isn't enough. They must not change the demo records: rows share them. */
  steps?: Step[];
}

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

  { name: 'frame/home', state: 'member.home', user: 'master', shows: 'Brightside Cleaning' },
  { name: 'frame/menu', state: 'member.home', user: 'master', shows: 'Supervisor', steps: [to.mainMenu] },
  { name: 'frame/menuOfBids', state: 'member.home', user: 'custom', shows: 'Carpet', steps: [to.mainMenu, tap('Bids')] },
  { name: 'frame/menuOfCleaner', state: 'member.language', user: 'staff', shows: 'Log Out',
    steps: [open('member.language'), tap('Main menu')] },
  { name: 'frame/language', state: 'member.language', user: 'master', shows: 'English' },
  { name: 'frame/languageOfCleaner', state: 'member.language', user: 'staff', shows: 'Spanish' },
  { name: 'frame/contact', state: 'member.contactUs', user: 'master', shows: 'Phone' },
  { name: 'frame/placeholder', state: 'member.supervisor.settings', user: 'master', shows: 'Not here yet' },

  { name: 'customers/list', state: 'member.customers.select', user: 'master', shows: 'Select Existing' },
  { name: 'customers/listOpen', state: 'member.customers.select', user: 'master', shows: 'Cascade Dental',
    steps: [open('member.customers.select'), tapText('Select Existing')] },
  { name: 'customers/listOfSupervisor', state: 'member.customers.select', user: 'limited', shows: 'Maple Court',
    steps: [open('member.customers.select'), tapText('Select Existing')] },
  { name: 'customers/create', state: 'member.customers.create', user: 'master', shows: 'Add Customer' },
  { name: 'customers/info', state: 'member.customers.customer.info', user: 'master', shows: 'Buildings',
    steps: [to.customer] },
  { name: 'customers/infoOfSupervisor', state: 'member.customers.customer.info', user: 'limited', shows: 'Buildings',
    steps: [to.customer] },
  { name: 'customers/buildings', state: 'member.customers.customer.info', user: 'master', shows: 'North Clinic',
    steps: [to.customer, tap('Buildings')] },
  { name: 'customers/building', state: 'member.customers.customer.building', user: 'master', shows: 'Add Photo',
    steps: [to.customer, tap('Buildings'), tap('Open North Clinic')] },
  { name: 'customers/newBuilding', state: 'member.customers.customer.building', user: 'master', shows: 'Add Photo',
    steps: [to.customer, tap('Buildings'), tap('Add Building')] },
  { name: 'customers/bids', state: 'member.customers.customer.bids', user: 'master', shows: 'Main Street nightly',
    steps: [to.customer, tap('Bids')] },
  { name: 'customers/bidsOfEstimator', state: 'member.customers.customer.bids', user: 'custom', shows: 'Waiting rooms',
    steps: [to.customer, tap('Bids')] },
  { name: 'customers/notes', state: 'member.customers.customer.notes', user: 'master', shows: 'Notes',
    steps: [to.customer, tap('Expand notes')] },
  { name: 'customers/photo', state: 'member.imageView', user: 'master', shows: 'Delete',
    steps: [to.customer, tap('The building')] },

  { name: 'prospects/list', state: 'member.prospects.select', user: 'master', shows: 'Select Existing' },
  { name: 'prospects/noMatch', state: 'member.prospects.select', user: 'master', shows: 'Nothing found',
    steps: [open('member.prospects.select'), tapText('Select Existing'), search('zzz')] },
  { name: 'prospects/none', state: 'member.prospects.select', user: 'other', shows: 'No prospects yet' },
  { name: 'prospects/create', state: 'member.prospects.create', user: 'master', shows: 'Add Prospect' },
  { name: 'prospects/info', state: 'member.prospects.prospect.info', user: 'master', shows: 'Add Photo',
    steps: [to.prospect] },
  { name: 'prospects/bids', state: 'member.prospects.prospect.bids', user: 'master', shows: 'Brewery floors',
    steps: [to.prospect, tap('Bids')] },
];
