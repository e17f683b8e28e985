/*
 * Fetches the countries for the sign-up through `readSignUpList`, which throws when the reply
 * holds no list, so a caller sees a rejected promise.
 */
import { inject, Injectable } from '@angular/core';
import { SitePages } from '@/common/Requests/sitePages';
import { readSignUpList } from './readSignUpList';

export interface CountryRow {
  Country__id: string;
  Country__name: string;
}

@Injectable({ providedIn: 'root' })
export class CountryService {
  private readonly pages = inject(SitePages);

  /** The countries that the sign-up offers. */
  viewList(): Promise<CountryRow[]> {
    return readSignUpList(this.pages, 'country');
  }
}
