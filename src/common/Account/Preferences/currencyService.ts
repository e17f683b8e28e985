/*
 * Reads a user's currency and turns its stored symbols into characters that can be shown. The
 * decoding happens in getCurrency; the list action beneath it hands the texts on undecoded.
 */
import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { decodeCurrencySymbol } from './decodeCurrencySymbol';

export interface Currency {
  /** Stands before an amount of money. */
  xml1: string;
  /** Stands after an amount in the smaller unit; may be empty. */
  xml2?: string;
}

@Injectable({ providedIn: 'root' })
export class CurrencyService extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/currency', ['id']);
  }

  readonly getCurrencyForUser = this.read<{ user_id: string }, Currency[]>('getCurrencyForUser');

  async getCurrency(user: { user_id: string }): Promise<Currency> {
    // Only the first entry counts. With an empty list the destructuring below throws, and the
    // promise rejects.
    const [currency] = await this.getCurrencyForUser(user);
    const { xml1, xml2 } = currency;
    // The `&&` lets a missing or empty xml2 through as it is.
    return { ...currency, xml1: decodeCurrencySymbol(xml1), xml2: xml2 && decodeCurrencySymbol(xml2) };
  }

  convertCurrency(text: string): string {
    return decodeCurrencySymbol(text);
  }
}
