import { inject, Injectable } from '@angular/core';
import { parseAnswer, parseList } from '@/common/Requests/answer';
import { IS_SECRET, WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { RequestFailure, toFailure } from '@/common/Requests/requestFailure';
import { SitePages } from '@/common/Requests/sitePages';
import { AppEvents } from '@/common/Utils/appEvents';
import { BrowserService } from '@/common/Utils/browserService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { PageAddress } from '@/common/Utils/pageAddress';
import { pause } from '@/common/Utils/pause';
import { publicSite } from '@/wiring/settings';
import type { StateName } from '@/wiring/stateName';
import { referralIdConst } from '@/wiring/storageKeys';
import { LoginService } from './loginService';
import { isAppRestricted } from './rights';
import { storeSignIn, type SignInRecord } from './signInRecord';
import { StoredCredential } from './storedCredential';

/** The state to open first, or why nobody was signed in. */
export type SignInResult =
  { state: StateName; failure?: undefined } | { state?: undefined; failure: RequestFailure };

/** An account that a look-up found. The two matches tell which of its addresses matched; "0" is none. */
export interface FoundUser {
  userAccessId: string;
  employeeId: string;
  email: string;
  phone: string;
  emailMatch: string | number;
  mobileMatch: string | number;
}

interface EmployeePhone {
  employeeId: string;
  employeeMobile: string;
  companyName: string;
}

const signInPage = '/member/authenticate.php';
const recoveryPage = '/member/recovery.php';
const signedOut = [IS_SECRET, WITHOUT_TOKEN];
/** How long a sign-in waits for the end of the former session before it goes on without. */
const logoutPatience = 5000;

/** Any other answer means that it was done. */
function unlessFalse(reply: string): string {
  if (reply === 'false') throw new RequestFailure('refused', 200, 'The server refused the request', reply);
  return reply;
}

/** The web site's sign-in and recovery pages. Calls reject with a RequestFailure unless they say otherwise. */
@Injectable({ providedIn: 'root' })
export class AuthenticateService {
  private readonly pages = inject(SitePages);
  private readonly storage = inject(LocalStorageService);
  private readonly credential = inject(StoredCredential);
  private readonly browser = inject(BrowserService);
  private readonly events = inject(AppEvents);
  private readonly logins = inject(LoginService);
  private readonly address = inject(PageAddress);
  private lastLogout?: Promise<unknown>;

  /** Never rejects. Opens no screen: the caller goes to the state, or to what it was about to open. */
  async completeLogin(username: string, password: string, isMobileApp: boolean): Promise<SignInResult> {
    // The end of the former session, arriving late, would end the new one too.
    if (this.lastLogout) await Promise.race([this.lastLogout, pause(logoutPatience)]);
    try {
      const reply = await this.getCredentials(username, password, isMobileApp);
      const record = parseAnswer(reply) as SignInRecord | undefined;
      if (!record?.token) return { failure: new RequestFailure('refused', 200, 'Incorrect Password', reply) };
      if (isMobileApp) await this.credential.keep({ username, password: record.password });
      storeSignIn(this.storage, record, isMobileApp);
      await this.openServerSession(username, password);
      if (this.browser.isMobile()) this.logins.setLoggedIn(true);
      if (isMobileApp) this.events.emit('signedInOnline');
      return { state: isAppRestricted(record) ? 'member.schedules.schedule.list' : 'member.home' };
    } catch (error) {
      return { failure: toFailure(error) };
    }
  }

  getCredentials(username: string, password: string, isMobileApp: boolean): Promise<string> {
    const mobileApp = isMobileApp ? 'Y' : 'N';
    const fields = { saveCredentials: true, mobile: 'Y', mobileApp, username, password };
    return this.pages.ask(signInPage, fields, signedOut);
  }

  /** Whether the password proves that the username is the user's own. No answer proves nothing. */
  async isOwnUsername(username: string, password: string): Promise<boolean> {
    const reply = await this.getCredentials(username, password, false).catch(() => '');
    return !!parseAnswer(reply)?.['token'];
  }

  /** Opens the web site's session. */
  login(username: string, password: string): Promise<string> {
    return this.pages.postForm(signInPage, { login: true, username, password }, [IS_SECRET]);
  }

  /** Ends the web site's session. */
  logout(): Promise<string> {
    const reply = this.pages.postForm(signInPage, { logout: true });
    this.lastLogout = reply.catch(() => undefined);
    return reply;
  }

  /** By username or e-mail address, unless it is said to be a mobile number. */
  async lookupUser(lookup: string | { value: string; isMobile: boolean }): Promise<FoundUser[]> {
    const { value, isMobile } = typeof lookup === 'string' ? { value: lookup, isMobile: false } : lookup;
    const reply = await this.pages.ask(signInPage, { lookup: value, isMobile }, signedOut);
    return (parseList(reply) ?? []) as FoundUser[];
  }

  /** Undefined when the id names nobody who may refer others. */
  async lookupUserReferral(referralId: string): Promise<Record<string, unknown> | undefined> {
    return parseAnswer(await this.pages.ask(signInPage, { lookupReferral: referralId }, [WITHOUT_TOKEN]));
  }

  sendRecoveryCode(type: 'email' | 'phone', accessId: string, employeeId: string): Promise<string> {
    const fields = { accessId, employeeId, [`${type}Code`]: true };
    return this.pages.ask(recoveryPage, fields, signedOut).then(unlessFalse);
  }

  /** Empty when the code is wrong. */
  async verifyRecoveryCode(accessId: string, recoveryCode: string): Promise<{ username: string }[]> {
    const fields = { verify: true, accessId, recoveryCode };
    const reply = await this.pages.ask(recoveryPage, fields, signedOut);
    return (parseList(reply) ?? []) as { username: string }[];
  }

  /** The reply doesn't tell whether it is changed; a sign-in with it does. */
  resetPassword(accessId: string, password: string): Promise<string> {
    return this.pages.ask(recoveryPage, { reset: true, accessId, password }, signedOut);
  }

  /** The first password of a new user. */
  setupPassword(accessId: string, password: string): Promise<string> {
    const fields = { setup: true, accessId, password };
    return this.pages.ask(recoveryPage, fields, [IS_SECRET]).then(unlessFalse);
  }

  /** The access that a set-up or reset link names, as JSON; "expired", or nothing when unknown. */
  getUserByHash(hash: string): Promise<string> {
    return this.pages.ask(recoveryPage, { hash }, [IS_SECRET]);
  }

  async getEmployeeByUserAccessId(
    userAccessId: string,
  ): Promise<{ firstName: string; lastName: string } | undefined> {
    const reply = await this.pages.ask(recoveryPage, { access: userAccessId });
    return parseAnswer(reply) as { firstName: string; lastName: string } | undefined;
  }

  sendSetupSMS(employee: EmployeePhone & { employeeName: string }): Promise<string> {
    const { employeeId, employeeMobile, employeeName, companyName } = employee;
    const fields = { setupSMS: true, employeeId, employeeMobile, employeeName, companyName };
    return this.pages.postForm(recoveryPage, fields);
  }

  sendResetSMS({ employeeId, employeeMobile, companyName }: EmployeePhone): Promise<string> {
    return this.pages.postForm(recoveryPage, { resetSMS: true, employeeId, employeeMobile, companyName });
  }

  /** Keeps the id of whoever recommended the service; a false one sends the visitor to the public web site. */
  async checkValidReferral(referralId: string): Promise<void> {
    // Before the look-up, so that a slow one doesn't hold up the sign-up.
    this.storage.set(referralIdConst, referralId);
    if (Number(referralId) && !(await this.isUnknownReferral(referralId))) return;
    this.storage.remove(referralIdConst);
    this.address.leaveFor(publicSite);
    throw new Error('Unknown referral');
  }

  /** A look-up that fails says nothing about the id. */
  private async isUnknownReferral(referralId: string): Promise<boolean> {
    try {
      return !(await this.lookupUserReferral(referralId));
    } catch {
      return false;
    }
  }

  /** A sign-in holds without the web site's session; the next sync opens it. */
  private async openServerSession(username: string, password: string): Promise<void> {
    try {
      await this.login(username, password);
    } catch (error) {
      console.error('Error: Could not log into php session.', toFailure(error).status);
    }
  }
}
