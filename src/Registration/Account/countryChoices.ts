import { inject, Injectable } from '@angular/core';
import {
  countryTimezones,
  type TimeZoneRow,
  type TimeZoneToCountryRow,
} from '@/common/Filters/countryTimezones';
import { type CountryRow, CountryService } from '@/common/Time/countryService';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { TimezoneToCountryService } from '@/common/Time/timezoneToCountryService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';

export interface Choice {
  id: string;
  name: string;
}

interface Lists {
  countries: CountryRow[];
  zones: TimeZoneRow[];
  links: TimeZoneToCountryRow[];
}

const unitedStates = '1';

/** The countries and time zones of the account form. There are none unless all three lists arrive. */
@Injectable()
export class CountryChoices {
  private readonly countryList = inject(CountryService);
  private readonly zoneList = inject(TimeZoneService);
  private readonly linkList = inject(TimezoneToCountryService);

  readonly lists = new PageLoad<Lists>(async () => {
    const reads = [this.countryList.viewList(), this.zoneList.viewList(), this.linkList.viewList()] as const;
    const [countries, zones, links] = await Promise.all(reads);
    return { countries, zones, links };
  });

  /** The United States, then the others by name. */
  countries(): Choice[] {
    const all = (this.lists.value()?.countries ?? []).map((row) => ({
      id: String(row.Country__id),
      name: row.Country__name,
    }));
    const rank = ({ id }: Choice) => (id === unitedStates ? 0 : 1);
    return all.sort((a, b) => rank(a) - rank(b) || Number(a.name > b.name) - Number(a.name < b.name));
  }

  zonesOf(country: string): Choice[] {
    const lists = this.lists.value();
    if (!lists) return [];
    const { countries, zones, links } = lists;
    // A form holds ids as texts; the rows are matched by the id as the server gave it.
    const id = countries.find((row) => String(row.Country__id) === country)?.Country__id;
    return countryTimezones(zones, links, id).map((row) => ({
      id: String(row.TimeZone__id),
      name: row.TimeZone__name,
    }));
  }
}

export function nameOf(id: string, choices: Choice[]): string | undefined {
  return choices.find((choice) => choice.id === id)?.name;
}
