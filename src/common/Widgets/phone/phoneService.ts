import { inject, Injectable } from '@angular/core';
import { WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { ServerClient } from '@/common/Requests/serverClient';
import { phoneValidator } from '@/wiring/settings';
import type { CountryDialCode } from './countryDialCodes';

export interface PhoneVerification {
  valid: true;
  /** The number as the country writes it. */
  cleanNumber: string;
  /** The line can receive texts. */
  isMobile: boolean;
}

interface Verdict {
  PhoneType?: string;
  Carrier?: string;
  CleansedPhoneNumberNational?: string;
}

const mobileTypes = ['MOBILE', 'PREPAID', 'VOIP'];
/** Numbers of this carrier receive text messages, whatever line type the validator reports. */
const textingCarrier = 'Vonage';
/** National numbers of these countries start with a 0, which the validator leaves out. */
const withLeadingZero = ['gb', 'au'];

@Injectable({ providedIn: 'root' })
export class PhoneService {
  private readonly server = inject(ServerClient);

  /**
   * False for a number that doesn't exist, or for a landline where `enforceMobile` asks for a mobile one.
   * Rejects when the validator gives no verdict.
   */
  async verifyMobileNumber(
    number: string,
    { dialCode, iso2 }: Pick<CountryDialCode, 'dialCode' | 'iso2'>,
    { enforceMobile = false } = {},
  ): Promise<PhoneVerification | false> {
    const body = JSON.stringify({ isoCountryCode: iso2, phoneNumber: completeNumber(number, dialCode) });
    const verdict: Verdict = await this.server.readAnswer({
      method: 'POST',
      url: phoneValidator,
      body,
      flags: [WITHOUT_TOKEN],
    });
    const { PhoneType: type = '', Carrier: carrier, CleansedPhoneNumberNational: national } = verdict;
    if (type === 'INVALID') return false;
    if (!national) throw new RequestFailure('notAnAnswer', 200, 'Unexpected reply');
    const isMobile = mobileTypes.includes(type) || !!carrier?.includes(textingCarrier);
    if (enforceMobile && !isMobile) return false;
    return { valid: true, isMobile, cleanNumber: withLeadingZero.includes(iso2) ? `0${national}` : national };
  }
}

/** A dial code of four digits is "1" and an island's area code, which people there type as part of the number. */
function completeNumber(number: string, dialCode: string): string {
  if (dialCode.length === 4) {
    if (number.startsWith(dialCode)) return number;
    if (number[0] === dialCode[1]) return `1${number}`;
  }
  return dialCode + number;
}
