import { Injectable } from '@angular/core';
import type { CountryDialCode } from './countryDialCodes';

export interface PhoneVerification {
  valid: true;
  /** The number as the country writes it. */
  cleanNumber: string;
  /** The line can receive texts. */
  isMobile: boolean;
}

@Injectable({ providedIn: 'root' })
export class PhoneService {
  /** False for a number that doesn't exist, or for a landline where `enforceMobile` asks for a mobile one. */
  async verifyMobileNumber(
    _number: string,
    _country: CountryDialCode,
    _options: { enforceMobile?: boolean } = {},
  ): Promise<PhoneVerification | false> {
    throw new Error('Not built yet');
  }
}
