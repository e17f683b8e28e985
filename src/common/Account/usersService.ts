import { inject, Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';
import type { Flag, SessionUser } from '@/wiring/sessionUser';
import { dateOrder, type DateOrder } from './Preferences/dateOrder';
import { SignedInUser } from './signedInUser';

export interface CompanyInfo {
  /** File name; empty or null without a logo. */
  logo: string | null;
  /** Number of the current version; earlier ones are kept under theirs. */
  logoNum: string | number | null;
}

/** What stands at the head of a report. */
export interface ReportHeader {
  companyName: string;
  companyAddress: string;
  companyAddress2?: string | null;
  companyCity: string;
  companyState: string;
  companyZip: string;
  companyLogo: string | null;
  inspectionsDatePref: string;
}

export interface BidNumberFormat {
  numFormatThou_bid: string;
  numFormatDec_bid: string;
}

export interface InvoiceNumberFormat {
  dateFormat: DateOrder;
  decimalFormat: string;
  thousandFormat: string;
}

interface StoredInvoiceFormat {
  dateFormat_invoice: string;
  numFormatDec_invoice: string;
  numFormatThou_invoice: string;
}

/** The company and what its people prefer, as set on the web site. */
@Injectable({ providedIn: 'root' })
export class UsersService extends Resource<{ id: string }> {
  private readonly user = inject(SignedInUser);

  constructor() {
    super('Janitorial/Users', ['id']);
  }

  readonly getBidsDatePreference = this.read<{ userid: string }, { dateFormat_bid: string }>(
    'getBidsDatePreference',
  );
  readonly getOtherDatePreference = this.read<{ userId: string }, { dateFormat_invoice: string }>(
    'getOtherDatePreference',
  );
  readonly getNumberFormatting_invoice = this.read<{ user_id: string }, StoredInvoiceFormat>(
    'getNumberFormatting_invoice',
  );
  readonly getBidNumFormat = this.read<{ userId: string }, BidNumberFormat[]>('getBidNumFormat');
  readonly getUnitType = this.read<{ userId: string }, 'english' | 'metric'>('getUnitType');
  readonly getUserCompanyInfo = this.read<{ userId: string }, CompanyInfo>('getUserCompanyInfo');
  readonly getUserInfoForReview = this.read<{ userId: string }, ReportHeader>('getUserInfoForReview');
  /** Both are "1" while the user may go on using the account. */
  readonly checkIsUser = this.read<{ userAccessId: string }, { isUser: Flag; accountSwitch: Flag }>(
    'checkIsUser',
  );

  // Offered by the server; no screen asks for them yet.
  readonly getInspectionsDatePreference = this.read<object, unknown>('getInspectionsDatePreference');
  readonly getUserEmail = this.read<object, unknown>('getUserEmail');
  readonly getLogo = this.read<object, unknown>('getLogo');
  readonly getApplyAdjustments = this.read<object, unknown>('getApplyAdjustments');
  readonly getUserForDashboard = this.read<object, unknown>('getUserForDashboard');
  readonly updateUserCompanyInfo = this.write<object>('updateUserCompanyInfo', anyRecord);

  /** The date order of bids and their follow-ups. */
  async getBidsDatePref(): Promise<DateOrder> {
    return dateOrder((await this.getBidsDatePreference({ userid: this.user.userId })).dateFormat_bid);
  }

  /** The date order of everything but bids and their follow-ups. */
  async getOtherDatePref(): Promise<DateOrder> {
    const { userId } = this.user;
    return dateOrder((await this.getOtherDatePreference({ userId })).dateFormat_invoice);
  }

  getTicketsDatePref(): Promise<DateOrder> {
    return this.getOtherDatePref();
  }

  getInspectionsDatePref(): Promise<DateOrder> {
    return this.getOtherDatePref();
  }

  async getInvoiceNumberFormatting(userId: string): Promise<InvoiceNumberFormat> {
    const stored = await this.getNumberFormatting_invoice({ user_id: userId });
    return {
      dateFormat: dateOrder(stored.dateFormat_invoice),
      decimalFormat: stored.numFormatDec_invoice,
      thousandFormat: stored.numFormatThou_invoice,
    };
  }

  /** Changes the fields given in the stored record of the signed-in user. */
  updateLocalStorage(record: Partial<SessionUser>): void {
    this.user.update(record);
  }
}
