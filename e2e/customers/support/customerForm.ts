/*
 * Gives the tests one object for working the record form and for asking the server what became of
 * it. Methods that act on the screen use the phone's page and mostly end by waiting for the
 * result, so calls can follow each other directly. Those that ask about stored rows sign in with a
 * client of their own, apart from the page, while `sentTo` reads the server's log of arrivals. The
 * extended `test` hands each test a form built on its own phone.
 */
import type { Locator, Page } from '@playwright/test';
import { Client } from '../../../server/testing/client.ts';
import { expect, test as base, type Phone } from '../../support/app.ts';
import { searchList } from './customerList.ts';

type Kind = 'Customer' | 'Prospect';
type Row = Record<string, string | null>;

/** The screens that hold the form of a customer, prospect or building. */
export class CustomerForm {
  readonly page: Page;
  readonly header: Locator;
  readonly dialog: Locator;
  readonly photo: Locator;
  readonly buildings: Locator;

  constructor(private readonly phone: Phone) {
    this.page = phone.page;
    this.header = this.page.locator('#mainMenuMobile');
    this.dialog = this.page.getByRole('dialog');
    this.photo = this.page.getByRole('img', { name: 'The building' });
    this.buildings = this.page.getByRole('list', { name: 'Buildings' }).getByRole('listitem');
  }

  /** Of two with one label, the main contact's. */
  field(label: string): Locator {
    // Labels can occur more than once, so hidden fields are dropped before the first match is
    // taken.
    return this.page.getByLabel(label, { exact: true }).filter({ visible: true }).first();
  }

  /**
   * The exact name keeps "Add" from also matching "Add Building" or "Add Photo".
   */
  button(name: string): Locator {
    return this.page.getByRole('button', { name, exact: true });
  }

  async open(name: string, kind: Kind = 'Customer'): Promise<void> {
    await this.phone.openFromMenu(`${kind}s`);
    await this.pick(name, kind);
  }

  /** From the list, which is on show. */
  async pick(name: string, kind: Kind = 'Customer'): Promise<void> {
    // The options may still be those of an earlier search for a moment, so they are filtered by
    // name again before the first is picked.
    await (await searchList(this.phone, name)).filter({ hasText: name }).first().click();
    await this.shows(name, kind);
  }

  /**
   * Waits until address, name field, header and loading status all agree. The name field is
   * labelled with the kind itself, so a prospect's form doesn't pass for a customer's.
   */
  async shows(name: string, kind: Kind = 'Customer'): Promise<void> {
    await expect(this.page).toHaveURL(kind === 'Customer' ? /customers\/customerInfo$/ : /prospects\/info$/);
    await expect(this.field(kind)).toHaveValue(name);
    await expect(this.header).toContainText(name);
    await expect(this.page.getByRole('status', { name: 'Loading' })).toHaveCount(0);
  }

  async startNew(kind: Kind): Promise<void> {
    await this.phone.openFromMenu(`${kind}s`);
    await this.button(`New ${kind}`).click();
    await expect(this.header).toContainText(`Add ${kind}`);
  }

  async fill(values: Record<string, string>): Promise<void> {
    for (const [label, value] of Object.entries(values)) await this.field(label).fill(value);
  }

  async choose(dropDown: string, option: string): Promise<void> {
    // The button's name goes on after the colon, so only its beginning is matched. The label
    // becomes part of a pattern, in which special characters would have their special meaning.
    await this.page.getByRole('button', { name: new RegExp(`^${dropDown}:`) }).click();
    await this.page.getByRole('option', { name: option, exact: true }).click();
  }

  async answer(question: string | RegExp, answer = 'OK'): Promise<void> {
    // Picking the dialog by its question makes sure that the answer goes to the expected one.
    const dialog = this.dialog.filter({ hasText: question });
    await dialog.getByRole('button', { name: answer, exact: true }).click();
    await expect(dialog).toHaveCount(0);
  }

  /** On the Info tab, where a mark tells that it is done. */
  async save(): Promise<void> {
    await this.button('Save').click();
    await this.sawSaveMark();
  }

  /**
   * Call it right after the action that saves: it waits for the mark to appear and then to go, and
   * would run into its time limit if the mark had already gone.
   */
  async sawSaveMark(): Promise<void> {
    await this.page.locator('.saveModal').waitFor();
    await expect(this.page.locator('.saveModal')).toHaveCount(0);
  }

  async addPhoto(): Promise<void> {
    await this.button('Add Photo').click();
    // The wait for the chooser begins before the tap that opens it, or the event could be missed.
    const chooser = this.page.waitForEvent('filechooser');
    await this.button('Import Photo').click();
    await (await chooser).setFiles('server/demo/images/building.jpg');
  }

  /** The account's customers and buildings as the server has them now. */
  async onServer(): Promise<Row[]> {
    return (await this.ask('master', '/Janitorial/Customer/getCustomerBuildingsForUser')) as Row[];
  }

  async stored(realName: string): Promise<Row[]> {
    return (await this.onServer()).filter((row) => row['realName'] === realName);
  }

  /**
   * A new client signs in for each question, so the answer doesn't depend on the phone's
   * connection or on who is signed in there.
   */
  async ask(username: string, path: string): Promise<unknown> {
    const client = new Client(this.phone.site.url);
    await client.signIn(username);
    return (await client.api(path)).data;
  }

  /** The bodies that reached an address with this ending. */
  async sentTo(ending: string): Promise<unknown[]> {
    const arrivals = await this.phone.site.server.arrivals();
    return arrivals.filter(({ url }) => url.endsWith(ending)).map(({ body }) => body);
  }
}

export const test = base.extend<{ form: CustomerForm }>({
  form: ({ phone }, use) => use(new CustomerForm(phone)),
});

export { expect };
