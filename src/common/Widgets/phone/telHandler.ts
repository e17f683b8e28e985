import type { Country, IntlTelInputInterface, Iti, NumberFormat } from 'intl-tel-input';

const formats: NumberFormat[] = ['E164', 'INTERNATIONAL', 'NATIONAL', 'RFC3966'];

/**
 * What a screen may ask its international phone field. It answers from the start: until the countries and their
 * rules have been fetched, and when they can't be, the number is the text in the field.
 */
export class TelHandler {
  readonly numberFormat = { E164: 0, INTERNATIONAL: 1, NATIONAL: 2, RFC3966: 3 } as const;

  private library?: IntlTelInputInterface;

  constructor(private readonly field: () => HTMLInputElement) {}

  /** For the widget, once it has fetched the library. */
  use(library: IntlTelInputInterface): void {
    this.library = library;
  }

  get utilsLoaded(): boolean {
    return !!this.library?.utils;
  }

  getHandler(): Iti | undefined {
    return this.library?.getInstance(this.field()) ?? undefined;
  }

  /** "+", dial code and national number. */
  getPhoneNumber(): string {
    return this.withRules()?.getNumber() ?? this.field().value;
  }

  /** The national number. */
  getCleanNumber(): string {
    const dialCode = this.getSelectedCountryData()?.dialCode;
    const number = this.getPhoneNumber();
    return dialCode ? number.replace(`+${dialCode}`, '') : number;
  }

  isNumberValid(): boolean {
    return this.withRules()?.isValidNumber() ?? false;
  }

  getSelectedCountryData(): Country | undefined {
    return this.getHandler()?.getSelectedCountry() ?? undefined;
  }

  getAllCountryData(): Country[] {
    return this.library?.getAllCountries() ?? [];
  }

  /** Of the countries that share a dial code, the one that owns it. */
  getIso2ByDialCode(dialCode: string): string | undefined {
    return this.getAllCountryData().find((country) => country.dialCode === dialCode && !country.priority)
      ?.iso2;
  }

  getDialCodeByIso2(iso2: string): string | undefined {
    return this.getAllCountryData().find((country) => country.iso2 === iso2)?.dialCode;
  }

  formatNumber(number: string, iso2: string, format: 0 | 1 | 2 | 3): string {
    return this.library?.utils?.formatNumber(number, iso2, formats[format]) ?? number;
  }

  /** The library throws when it is asked about a number before its rules are there. */
  private withRules(): Iti | undefined {
    return this.utilsLoaded ? this.getHandler() : undefined;
  }
}
