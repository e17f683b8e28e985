/*
 * Fetches which time zones belong to which country for the sign-up, from the same page as the
 * country list but under its own field name.
 */
import { inject, Injectable } from '@angular/core';
import type { TimeZoneToCountryRow } from '@/common/Filters/countryTimezones';
import { SitePages } from '@/common/Requests/sitePages';
import { readSignUpList } from './readSignUpList';

@Injectable({ providedIn: 'root' })
export class TimezoneToCountryService {
  private readonly pages = inject(SitePages);

  /** Which time zones each country has. */
  viewList(): Promise<TimeZoneToCountryRow[]> {
    return readSignUpList(this.pages, 'timezoneToCountry');
  }
}
