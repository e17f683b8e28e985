/*
 * Checks the phone helpers from the plain functions up to the widgets: finding a country by name,
 * verifying a number, and formatting one. No request leaves the test, since a testing backend
 * holds it until the test answers. The tests of the international field load the real
 * `intl-tel-input` library, which arrives some time after the first render, so they poll with
 * `vi.waitFor`.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormsModule } from '@angular/forms';
import { countryByIp } from '@/wiring/outsideServices';
import { phoneValidator } from '@/wiring/settings';
import { countryNamed } from './countryDialCodes';
import { IntlTelInput } from './intlTelInput';
import { formatPhone } from './phoneFilter';
import { PhoneInput } from './phoneInput';
import { PhoneService } from './phoneService';

beforeEach(() => {
  // The testing provider comes second because it replaces the backend of the first. `IntlTelInput`
  // builds its own client on that backend, so its country look-up is caught as well.
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
});

function type(field: HTMLInputElement, text: string): void {
  field.value = text;
  field.dispatchEvent(new Event('input'));
}

// "Germany" equals the part before the bracket, and "Turks and Caicos" is found only as part of a
// longer name. France is not in the list. A blank name is contained in every name and would give
// Australia, the first row, if it were not handled beforehand.
it.each([
  ['united kingdom', 'gb'],
  ['Germany', 'de'],
  ['Netherlands', 'nl'],
  ['Trinidad and Tobago', 'tt'],
  ['Turks and Caicos', 'tc'],
  ['France', 'us'],
  ['', 'us'],
])('the country named "%s" is %s', (name, iso2) => {
  expect(countryNamed(name).iso2).toBe(iso2);
});

describe('a verification', () => {
  function verify(number: string, country: string, reply: object, enforceMobile = false) {
    // Not awaited, since the promise cannot settle before the reply below. `expectOne` fails if
    // the request has not been sent by the time the call returns.
    const result = TestBed.inject(PhoneService).verifyMobileNumber(number, countryNamed(country), {
      enforceMobile,
    });
    const request = TestBed.inject(HttpTestingController).expectOne(phoneValidator);
    // `reply` is spread last, so a case can override the national number, even with `undefined`,
    // which `JSON.stringify` leaves out.
    request.flush(JSON.stringify({ CleansedPhoneNumberNational: '7400123456', ...reply }));
    return { result, sent: JSON.parse(request.request.body as string) as unknown };
  }

  // Barbados has the dial code 1246. A number that starts with 1246 stays as it is, one that
  // starts with 246 gets just the 1, and a local "4201234" gets all four digits.
  it.each([
    ['Barbados', '2464201234', 'bb', '12464201234'],
    ['Barbados', '12464201234', 'bb', '12464201234'],
    ['Barbados', '4201234', 'bb', '12464201234'],
    ['Barbados', '(246) 420-1234', 'bb', '1246(246) 420-1234'],
    ['United States', '212-555-0100', 'us', '1212-555-0100'],
    ['United States', '12125550100', 'us', '112125550100'],
  ])('in %s sends %s with its dial code', (country, typed, isoCountryCode, phoneNumber) => {
    expect(verify(typed, country, { PhoneType: 'MOBILE' }).sent).toEqual({ isoCountryCode, phoneNumber });
  });

  // A prepaid line counts as mobile, and so does a landline whose carrier is Vonage. A plain
  // landline is refused only when a mobile line is enforced, an invalid number in either case.
  it.each<[object, boolean, object | false]>([
    [{ PhoneType: 'PREPAID' }, true, { isMobile: true }],
    [{ PhoneType: 'LANDLINE', Carrier: 'Vonage America' }, true, { isMobile: true }],
    [{ PhoneType: 'LANDLINE' }, false, { isMobile: false }],
    [{ PhoneType: 'LANDLINE' }, true, false],
    [{ PhoneType: 'INVALID', Carrier: 'Vonage' }, false, false],
  ])('of %j, with a mobile line enforced: %s, gives %j', async (reply, enforceMobile, expected) => {
    const result = await verify('7400123456', 'Canada', reply, enforceMobile).result;
    // `false` stays `false`; an object is filled up with the parts that the accepted replies
    // share.
    expect(result).toEqual(expected && { valid: true, cleanNumber: '7400123456', ...expected });
  });

  it('gives a British number its leading 0', async () => {
    const { result } = verify('7400123456', 'United Kingdom', { PhoneType: 'MOBILE' });
    expect(await result).toMatchObject({ cleanNumber: '07400123456' });
  });

  it('fails on a reply that says nothing about the number', async () => {
    const { result } = verify('1', 'Canada', { message: 'Busy', CleansedPhoneNumberNational: undefined });
    // A rejection, not `false`, so that a failed check is not taken for a bad number.
    await expect(result).rejects.toMatchObject({ kind: 'notAnAnswer' });
  });
});

// "+47 22 12 34 56" has exactly ten digits, so only its "+" keeps it from being written the North
// American way.
it.each([
  ['212.555.0100', '(212) 555-0100'],
  [2125550100, '(212) 555-0100'],
  ['+1 212 555 0100', '+1 212 555 0100'],
  ['+47 22 12 34 56', '+47 22 12 34 56'],
  [null, ''],
])('%s is shown as "%s"', (phone, shown) => {
  expect(formatPhone(phone)).toBe(shown);
});

it('a phone field keeps digits only, and shows them in their form once it is left', async () => {
  @Component({
    template: '<input svPhoneInput svRenderOnBlur [(ngModel)]="phone" />',
    imports: [FormsModule, PhoneInput],
  })
  class Form {
    readonly phone = signal('+44 7400 123456');
  }
  const fixture = TestBed.createComponent(Form);
  await fixture.whenStable();
  const field = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  expect(field.value).toBe('+44 7400 123456');

  type(field, '212-555-0100');
  await fixture.whenStable();
  // The ten digits are within the limit of fifteen, so the typed text stays untouched. Had the
  // model been written back to the field, it would already show the brackets.
  expect([fixture.componentInstance.phone(), field.value]).toEqual(['2125550100', '212-555-0100']);
  field.dispatchEvent(new Event('blur'));
  expect(field.value).toBe('(212) 555-0100');
});

describe('the international field', () => {
  // The library and its number rules are imported on demand, which may take longer than the one
  // second that `vi.waitFor` allows by default.
  const patience = { timeout: 4000 };

  function show(inputs: Record<string, unknown>) {
    const fixture = TestBed.createComponent(IntlTelInput);
    // Inputs are set before the first tick, because the widget reads the number and the look-up
    // choice once, after its first render.
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    TestBed.tick();
    const field = (fixture.nativeElement as HTMLElement).querySelector<HTMLInputElement>('[type=tel]')!;
    return { field, handler: fixture.componentInstance.handler };
  }

  it('takes its country from a given number, and answers before the library is there', async () => {
    const { handler } = show({ svPhoneNumber: '447400123456' });
    // Until the library is there, the handler gives the field's text with its "+" and calls no
    // number valid; afterwards the dial code is taken off.
    expect([handler.getCleanNumber(), handler.isNumberValid()]).toEqual(['+447400123456', false]);

    await vi.waitFor(() => expect(handler.isNumberValid()).toBe(true), patience);
    expect(handler.getCleanNumber()).toBe('7400123456');
    // Several countries share 1, and 44 too, so the answer is the one that owns the code. "4" only
    // begins some codes and finds nothing.
    expect(['1', '44', '4'].map((code) => handler.getIso2ByDialCode(code))).toEqual(['us', 'gb', undefined]);
    expect(handler.formatNumber('+12125550100', 'us', handler.numberFormat.NATIONAL)).toBe('(212) 555-0100');
  });

  it('starts in the United States when nobody can tell where the device is', async () => {
    const { field, handler } = show({ svLookupCountry: true });
    // The look-up starts only once the library has been imported. Until then `expectOne` throws,
    // and `waitFor` tries again.
    const lookup = await vi.waitFor(
      () => TestBed.inject(HttpTestingController).expectOne(countryByIp),
      patience,
    );
    lookup.error(new ProgressEvent('error'));
    await vi.waitFor(() => expect(handler.getSelectedCountryData()?.iso2).toBe('us'), patience);
    // The country can be set before the number rules have arrived, so they are awaited separately.
    await vi.waitFor(() => expect(handler.utilsLoaded).toBe(true), patience);

    type(field, '(212) 555-0100');
    // The typed text has no dial code, so the +1 comes from the chosen country.
    expect([handler.getPhoneNumber(), handler.getCleanNumber()]).toEqual(['+12125550100', '2125550100']);
  });
});
