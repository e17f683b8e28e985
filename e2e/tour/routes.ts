// The ways to a screen that several rows share.
import { expect, type Phone } from '../support/app.ts';
import { fill, inTurn, open, search, see, select, tap, tapText, type Step } from './steps.ts';

/**
 * Reads the newest message the server has sent. An empty outbox makes this throw, so use it only
 * after a step that sends something.
 */
const lastMessage = async ({ site }: Phone) => (await site.server.outbox()).at(-1)!.text;

export const login = open('authenticate.login', '?app=Y');
export const password = inTurn(login, fill({ Username: 'master' }), tap('Continue'));

/**
 * Stops before anything is sent, so it leaves no message in the outbox.
 */
export const forgotUsername = inTurn(login, tap('Forgot Username?'));
export const codeChannel = inTurn(
  password,
  tap('Forgot Password?'),
  fill({ 'Username or Email': 'master' }),
  tap('Continue'),
);
/**
 * Ends by looking for "Code sent to:", so that a step placed after it can count on the message
 * being in the outbox.
 */
export const codeSent = inTurn(codeChannel, tap('Send'), see('Code sent to:'));
/**
 * Must follow codeSent. The code has to be the last six digits of the message: a text ending in
 * "code 482913" gives "482913", and one with anything after the digits throws. The inner steps are
 * put together here because the code isn't known until the tour runs.
 */
export const enterCode: Step = async (phone) => {
  const [code] = /\d{6}$/.exec(await lastMessage(phone))!;
  await inTurn(fill({ 'Enter Code:': code }), tap('Continue'))(phone);
};

/** The name is the company's and the username. It can sign up only once, so each row that does takes another. */
export const signUpContact = (name: string) =>
  inTurn(
    open('registration.account'),
    fill({ Company: name, 'First Name': 'Nora', 'Last Name': 'Quinn' }),
    fill({ Email: 'nora@tidy.example', Address: '42 map' }),
    tap(/42 Maple Avenue/, 'option'),
    ({ page }) => expect(page.getByLabel('Postal Code')).toHaveValue('97205'),
    tap('Continue'),
  );
/**
 * Stops short of "Sign Up Now", so several rows can share one name, as those with "Tidyhome" do.
 */
export const signUpSummary = (name: string) =>
  inTurn(
    signUpContact(name),
    select('Country', 'United States'),
    select('Timezone', 'America/Los_Angeles'),
    fill({ 'Company Phone': '(503) 555-0142', Username: name, Password: 'first123', Confirm: 'first123' }),
    tap('Continue'),
  );
/**
 * This one does complete the sign-up and so uses up the name.
 */
export const signedUp = (name: string) => inTurn(signUpSummary(name), tap('Sign Up Now'), see('Welcome'));
/**
 * Opens the first link in the newest message, up to the next white space. It belongs right after
 * signedUp, before another message can take that place.
 */
export const followSentLink: Step = async (phone) =>
  phone.page.goto(/http\S+/.exec(await lastMessage(phone))![0]);

export const mainMenu = inTurn(open('member.home'), tap('Main menu'));

/**
 * The name becomes a pattern, so the option may hold more text around it, but characters such as
 * brackets or a plus would change what it matches. Waiting for the heading keeps later steps from
 * starting before the record is open, and first() allows for several headings with that name.
 */
const record = (list: string, name: string) =>
  inTurn(open(list), tapText('Select Existing'), search(name), tap(new RegExp(name), 'option'), ({ page }) =>
    page.getByRole('heading', { name }).first().waitFor(),
  );
export const customer = record('member.customers.select', 'Harbor Dental');
export const prospect = record('member.prospects.select', 'Pearl Street Brewing');
