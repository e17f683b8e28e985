import { inject, Injectable } from '@angular/core';
import { IS_SECRET } from '@/common/Requests/requestContext';
import { SitePages } from '@/common/Requests/sitePages';

/** The sign-up as the web site takes it, in this order. */
export interface RegistrationRequest {
  companyInfo: {
    users__address: string;
    users__city: string;
    users__companyname: string;
    users__companyPhone: string;
    users__contactfirstname: string;
    users__contactlastname: string;
    users__country: string | number;
    users__state: string;
    users__title: string;
    users__zip: string;
    users__email: string;
  };
  createLogin: { users__password: string; users__username: string };
  timezone: string | number;
  timezoneName: string;
  affiliateId: number;
  referralId: string | null;
  mobileNumber: string | null;
}

const page = '/member/validation.php';

/**
 * What the web site knows about names and addresses before anybody has signed in. A check that fails rejects;
 * its caller stays where it is.
 */
@Injectable({ providedIn: 'root' })
export class ValidationService {
  private readonly pages = inject(SitePages);

  /** Whether the server knows an account with these details. Only "false" says that it doesn't. */
  async checkDuplicateAccount(account: {
    company: string;
    phone: string;
    email: string;
    city: string;
    postal: string;
  }): Promise<boolean> {
    const { company, phone, email, city, postal } = account;
    const fields = { checkDuplicate: true, company, phone, email, city, postal };
    return (await this.pages.ask(page, fields)) !== 'false';
  }

  /** Whether mail can go to the part of an address after its "@". */
  async checkDomain(domain: string): Promise<boolean> {
    return !(await this.pages.ask(page, { domain })).includes('invalid');
  }

  /** Whether the username exists. */
  async matchUsername(username: string): Promise<boolean> {
    const fields = { matchUsername: true, username };
    return (await this.pages.ask(page, fields)) === 'true';
  }

  /** "true" when the account was created. */
  register(request: RegistrationRequest): Promise<string> {
    return this.pages.postForm('/member/register.php', { ...request }, [IS_SECRET]);
  }
}
