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
