/** A country whose phone numbers can be verified. */
export interface CountryDialCode {
  /** English name, for some with the native one in brackets. */
  name: string;
  /** Two-letter code, lower case. */
  iso2: string;
  /** Without "+". */
  dialCode: string;
  /** Order among countries that share a dial code; 0 owns it. */
  priority: number;
  areaCodes?: readonly string[];
}

type Row = [name: string, iso2: string, dialCode: string, priority?: number, areaCodes?: string];

/** Unicode direction marks keep the brackets around such a name from being mirrored. */
const rightToLeft = (name: string) => `\u202B${name}\u202C\u200E`;

const canadianAreas =
  '204 226 236 249 250 289 306 343 365 387 403 416 418 431 437 438 450 506 514 519 548 ' +
  '579 581 587 604 613 639 647 672 705 709 742 778 780 782 807 819 825 867 873 902 905';

const rows: Row[] = [
  ['Australia', 'au', '61'],
  ['Bahamas', 'bs', '1242'],
  ['Barbados', 'bb', '1246'],
  ['Bermuda', 'bm', '1441'],
  ['British Virgin Islands', 'vg', '1284'],
  ['Canada', 'ca', '1', 1, canadianAreas],
  ['Caribbean Netherlands', 'bq', '599', 1],
  ['Cayman Islands', 'ky', '1345'],
  ['Costa Rica', 'cr', '506'],
  ['Germany (Deutschland)', 'de', '49'],
  ['Ghana (Gaana)', 'gh', '233'],
  ['Greece (Ελλάδα)', 'gr', '30'],
  ['Guam', 'gu', '1671'],
  ['Iceland (Ísland)', 'is', '354'],
  ['Ireland', 'ie', '353'],
  ['Isle of Man', 'im', '44', 2],
  ['Jamaica', 'jm', '1', 4, '876 658'],
  [`Jordan (${rightToLeft('الأردن')})`, 'jo', '962'],
  [`Kuwait (${rightToLeft('الكويت')})`, 'kw', '965'],
  ['Lithuania (Lietuva)', 'lt', '370'],
  ['Mexico (México)', 'mx', '52'],
  ['Mongolia (Монгол)', 'mn', '976'],
  ['Netherlands (Nederland)', 'nl', '31'],
  ['New Zealand', 'nz', '64'],
  ['Nigeria', 'ng', '234'],
  ['Philippines', 'ph', '63'],
  ['Puerto Rico', 'pr', '1', 3, '787 939'],
  [`Qatar (${rightToLeft('قطر')})`, 'qa', '974'],
  ['Saint Kitts and Nevis', 'kn', '1869'],
  ['Saint Lucia', 'lc', '1758'],
  ['South Africa', 'za', '27'],
  ['Trinidad and Tobaggo', 'tt', '1868'],
  ['Turks and Caicos Islands', 'tc', '1649'],
  ['U.S. Virgin Islands', 'vi', '1340'],
  [`United Arab Emirates (${rightToLeft('الإمارات العربية المتحدة')})`, 'ae', '971'],
  ['United Kingdom', 'gb', '44'],
  ['United States', 'us', '1'],
];

const countries: readonly CountryDialCode[] = rows.map(([name, iso2, dialCode, priority = 0, areaCodes]) => ({
  name,
  iso2,
  dialCode,
  priority,
  areaCodes: areaCodes?.split(' '),
}));

/** Names that this list spells in its own way. */
const spellings: Partial<Record<string, string>> = { 'trinidad and tobago': 'trinidad and tobaggo' };

const unitedStates = countries.find(({ iso2 }) => iso2 === 'us')!;

export function getCountryData(): readonly CountryDialCode[] {
  return countries;
}

/**
 * The country of that name, else the first whose name contains it, else the United States. The whole name goes
 * first, or the Netherlands would be taken for the Caribbean ones.
 */
export function countryNamed(countryName: string): CountryDialCode {
  const given = countryName.toLowerCase();
  const wanted = spellings[given] ?? given;
  if (!wanted) return unitedStates;
  return (
    countries.find(({ name }) => name.toLowerCase().split(' (')[0] === wanted) ??
    countries.find(({ name }) => name.toLowerCase().includes(wanted)) ??
    unitedStates
  );
}
