/*
 * Checks how text typed into number fields becomes a stored value, and how a stored value is shown
 * again. Tables first pin the plain functions: `typedInt` and `typedNumber` read text,
 * `roundedDecimal` gives what a field holds once it is left, and `shownDecimal` what a value looks
 * like. The second half puts the directives into `TestForm` and drives them with `input`, `blur`
 * and focus. Text and signal may differ, as with a price of 12.345 shown as 12.35, so many checks
 * compare both.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormsModule } from '@angular/forms';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { userConst } from '@/wiring/storageKeys';
import { DecimalInput } from './decimalInput';
import { type DecimalOptions, roundedDecimal, shownDecimal } from './decimalRules';
import { IntInput } from './intInput';
import { typedInt } from './intRules';
import { typedNumber } from './typedNumber';

/**
 * `xml1` goes before the amount and `xml2` after it, so the blank in " kr." is what keeps the two
 * apart.
 */
const dollar = { xml1: '$', xml2: '' };
const crown = { xml1: '', xml2: ' kr.' };
/**
 * `decimalPlace` is a power of ten, not a count of places: 100 keeps two, 1000 three.
 */
const twoPlaces = { round: true, decimalPlace: 100 };

// A fraction is rounded, so "12,5" gives 13, while three digits after the mark make a group and
// "1.250" is 1250. Minus sign and blanks are dropped. Twenty-five nines are capped at fifteen,
// which a JavaScript number still holds exactly.
it.each([
  ['12,5', 13],
  ['1.250', 1250],
  ['007', 7],
  ['-3 000', 3000],
  ['', 0],
  ['abc', 0],
  ['9'.repeat(25), 999_999_999_999_999],
])('a whole number typed as "%s" is %s', (text, value) => {
  expect(typedInt(text, { showComma: false, hideZero: false })).toBe(value);
});

// With a decimal point in the account, and with a comma.
const typedNumbers = [
  ['12,5', '12.5', '12.5'],
  ['12.5', '12.5', '12.5'],
  ['17.125', '17.125', '17125'],
  ['17,125', '17125', '17.125'],
  ['0,125', '0.125', '0.125'],
  ['0.125', '0.125', '0.125'],
  [',125', '.125', '.125'],
  ['1,2505', '1.2505', '1.2505'],
  ['1234.567', '1234.567', '1234.567'],
  ['1.250,50', '1250.50', '1250.50'],
  ['1,250.50', '1250.50', '1250.50'],
  ['1.250,500', '1250.500', '1250.500'],
  ['1,250,000', '1250000', '1250000'],
  ['1.250.000', '1250000', '1250000'],
  ['12,50,000', '1250000', '1250000'],
  ['1..5', '1.5', '1.5'],
  ['12,', '12', '12'],
  ['$1,250.50', '1250.50', '1250.50'],
  ['1\u202f250,50 kr.', '1250.50', '1250.50'],
  ['.', '', ''],
] as const;

// Only a lone mark before exactly three digits can depend on the account: "17.125" is a fraction
// where the point is the decimal mark, and 17125 where the comma is. "1,250,000" has two marks, so
// it is grouped for both. "1.250,500" mixes them, so the last one is decimal. "1234.567" has too
// many digits in front for a group. The point of "kr." ends up last and is cut off before the
// marks are examined.
it.each(typedNumbers)(
  'a number typed as "%s" is %s with a decimal point, %s with a comma',
  (text, ...values) => {
    expect([typedNumber(text, '.'), typedNumber(text, ',')]).toEqual(values);
  },
);

// 1.005 is held in binary as slightly less, so it rounds down, and without `showZeros` that leaves
// "1". Twenty-five nines give a blank here, where a whole number is capped.
it.each<[string, DecimalOptions, string]>([
  ['2.345', twoPlaces, '2.35'],
  ['1.005', twoPlaces, '1'],
  ['12', twoPlaces, '12'],
  ['.', twoPlaces, ''],
  ['9'.repeat(25), twoPlaces, ''],
  ['.', { ...twoPlaces, showZeros: true }, '0.00'],
  ['12', { round: true, decimalPlace: 10, showZeros: true }, '12.0'],
  ['', { round: true, decimalPlace: 10, showZeros: true }, '0.00'],
  ['7', { round: true, decimalPlace: 1000, showZeros: true }, '7.000'],
])('a field with "%s" and %o is left as "%s"', (text, options, left) => {
  expect(roundedDecimal(text, options)).toBe(left);
});

// Padding does not round: "5.125" keeps its three places when `round` is not set. `hideZero` wins
// over `showZeros`. The value is read with a point whatever `mark` says, so "16.250" becomes
// "16,250" and not 16250.
it.each<[unknown, DecimalOptions, string]>([
  ['5.1', { showZeros: true, decimalPlace: 100 }, '5.10'],
  ['5.125', { showZeros: true, decimalPlace: 100 }, '5.125'],
  [0, { zeroWhenZero: true, preventBlanks: true }, '0'],
  [null, { zeroWhenZero: true, preventBlanks: true }, '0'],
  [0, { zeroWhenZero: true }, ''],
  ['0', { round: true, decimalPlace: 10 }, ''],
  ['0', { round: true, decimalPlace: 10, showZeros: true }, '0.00'],
  ['0.0', { hideZero: true, showZeros: true, decimalPlace: 10 }, ''],
  ['16.250', { mark: ',' }, '16,250'],
  ['$12.345', { ...twoPlaces, currency: dollar }, '$12.35'],
  ['12.345 kr.', { ...twoPlaces, currency: crown, mark: ',' }, '12,35 kr.'],
])('the value %o with %o shows as "%s"', (value, options, shown) => {
  expect(shownDecimal(value, options)).toBe(shown);
});

/**
 * The tests reach these fields by position, 0 to 4 from top to bottom, so a field put in between
 * shifts the others.
 */
@Component({
  selector: 'sv-test-form',
  template: `
    <input svIntInput showComma [(ngModel)]="count" />
    <input svIntInput hideZero [(ngModel)]="rooms" />
    <input
      svDecimalInput
      round
      [decimalPlace]="100"
      [(ngModel)]="price"
      (ngModelChange)="edits = edits + 1"
    />
    <input
      svDecimalInput
      round
      [decimalPlace]="100"
      [currency]="dollar"
      [(ngModel)]="perVisit"
      (blur)="perVisit.set('$' + perVisit().replace('$', ''))"
    />
    <input svDecimalInput [(ngModel)]="length" />
  `,
  imports: [DecimalInput, FormsModule, IntInput],
})
class TestForm {
  /**
   * `unknown`, since a field may hand back a number or a blank text: `rooms` starts as 0 and
   * becomes '' when a zero is typed.
   */
  readonly count = signal<unknown>(5);
  readonly rooms = signal<unknown>(0);
  /**
   * Has one place more than its field shows, so a rounded value written back would be noticed.
   */
  readonly price = signal<unknown>('12.345');
  readonly perVisit = signal('$12.5');
  readonly length = signal('');
  readonly dollar = dollar;
  /**
   * Counts what the price field writes to the model; `price.set` does not raise it.
   */
  edits = 0;
}

describe('number fields', () => {
  // `ngModel` hands its value to a field asynchronously, so the fields are filled only after
  // `whenStable`.
  async function form() {
    const fixture = TestBed.createComponent(TestForm);
    await fixture.whenStable();
    const fields = [...fixture.nativeElement.querySelectorAll('input')] as HTMLInputElement[];
    return { screen: fixture.componentInstance, fields, fixture };
  }

  function type(field: HTMLInputElement, text: string, caret = text.length): void {
    field.value = text;
    // Comes after the text, since assigning `value` moves the caret, and before the event, whose
    // handler may read it.
    field.setSelectionRange(caret, caret);
    field.dispatchEvent(new Event('input'));
  }

  /** Over what the field holds, as on a phone. */
  function typeKeys(field: HTMLInputElement, text: string): void {
    type(field, '');
    // Each key goes behind what the field holds by then, its own commas included: one that shows
    // "1,234" gets "1,2345".
    for (const key of text) type(field, field.value + key);
  }

  const leave = (field: HTMLInputElement) => field.dispatchEvent(new Event('blur'));

  it('group while typing and keep the caret', async () => {
    const { screen, fields } = await form();
    // The "x" goes and a comma takes its place, so a caret at 3 still has 12 before it and 345
    // after it.
    type(fields[0], '12x345', 3);
    expect(fields[0].value).toBe('12,345');
    expect(fields[0].selectionStart).toBe(3);
    expect(screen.count()).toBe(12_345);
  });

  it('hide a zero only once it is left', async () => {
    const { screen, fields } = await form();
    type(fields[1], '0');
    // The model is blank at once, while the "0" stays visible so that typing can go on.
    expect([fields[1].value, screen.rooms()]).toEqual(['0', '']);
    leave(fields[1]);
    expect(fields[1].value).toBe('');
  });

  it('change nothing that is only shown', async () => {
    const { screen, fields } = await form();
    expect(fields[2].value).toBe('12.35');
    leave(fields[2]);
    expect([screen.price(), screen.edits]).toEqual(['12.345', 0]);
  });

  it('show what the screen sets on leaving, even when it is the value they had before', async () => {
    const { screen, fields, fixture } = await form();
    const shownAfter = async (act: () => void) => {
      act();
      // A value set on the signal reaches the field only after change detection and `ngModel`'s
      // own delay.
      await fixture.whenStable();
      return [fields[3].value, screen.perVisit()];
    };
    expect(await shownAfter(() => leave(fields[3]))).toEqual(['$12.5', '$12.5']);
    expect(await shownAfter(() => screen.perVisit.set('12.5'))).toEqual(['12.5', '12.5']);
    expect(await shownAfter(() => type(fields[3], '7.1261'))).toEqual(['7.1261', '7.1261']);
    // Leaving rounds 7.1261 to 7.13, and the form's own blur handler puts the "$" in front; while
    // typing, all four places stayed.
    expect(await shownAfter(() => leave(fields[3]))).toEqual(['$7.13', '$7.13']);
  });

  it('are replaced by typing, though another field has changed them since they were entered', async () => {
    const { screen, fields, fixture } = await form();
    fields[2].focus();
    screen.price.set('1250');
    await fixture.whenStable();
    // A new text in a field drops its selection, so it has to be selected again, over all four
    // digits of the new value.
    expect([fields[2].selectionStart, fields[2].selectionEnd]).toEqual([0, '1250'.length]);
  });

  // Only "1.250" is read differently: 1.25 where the point is the decimal mark, 1250 where the
  // comma is.
  it.each([
    ['.', ['12.5', '0.18', '1.25', '1250.5']],
    [',', ['12,5', '0,18', '1250', '1250,5']],
  ])('read either mark when left, and show "%s"', async (mark, shown) => {
    const user = { numFormatDec_bid: mark } as never;
    TestBed.inject(LocalStorageService).set(userConst, user);
    const { screen, fields } = await form();
    const texts = ['12,5', '0,18', '1.250', '1.250,50'];
    const values = texts.map((text) => {
      typeKeys(fields[2], text);
      expect(fields[2].value).toBe(text);
      leave(fields[2]);
      return [screen.price(), fields[2].value];
    });
    // The signal holds a point for either account; just the field shows the account's mark, as
    // "1250,5" for "1250.5".
    expect(values).toEqual(shown.map((each) => [each.replace(',', '.'), each]));
  });

  it('leave a stored number in ones while it is edited', async () => {
    TestBed.inject(LocalStorageService).set(userConst, { numFormatDec_bid: ',' } as never);
    const { screen, fields, fixture } = await form();
    screen.length.set('16.250');
    await fixture.whenStable();
    // Each text replaces the last, as if digits were deleted and added. With a comma account
    // "16,255" has to stay a fraction and not turn into 16255.
    const read = ['16,25', '16,255', '1,255'].map((text) => (type(fields[4], text), screen.length()));
    expect(read).toEqual(['16.25', '16.255', '1.255']);
  });

  it('read a typed mark between groups that they have made', async () => {
    const { screen, fields } = await form();
    typeKeys(fields[0], '1234567');
    expect(fields[0].value).toBe('1,234,567');
    // The comma comes from the user this time and is no group, so 12.5 is rounded to 13 in the
    // model, and in the field only when it is left.
    typeKeys(fields[0], '12,5');
    expect([fields[0].value, screen.count()]).toEqual(['12,5', 13]);
    leave(fields[0]);
    expect(fields[0].value).toBe('13');
  });
});
