/*
 * Checks how the parts of a place become an address, and how a street field suggests, picks and
 * gives up. The field sits in a small form that records what it emits, and a fake HTTP backend
 * answers in place of the map platform. Before each test of the field, "Main" is typed and two
 * suggestions are listed, so a test starts with an open list and nothing chosen.
 */
import { provideHttpClient } from '@angular/common/http';
import {
  HttpTestingController,
  provideHttpClientTesting,
  type TestRequest,
} from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed, type ComponentFixture } from '@angular/core/testing';
import { NetworkService } from '@/common/Utils/networkService';
import { AddressCompletion } from './addressCompletion';
import { addressOf, type PickedAddress } from './pickedAddress';

const part = (longText: string, ...types: string[]) => ({ longText, types });
const street = part('Main Street', 'route');

// A house number goes before its street, and of two parts that both count as a city the first
// wins.
it.each([
  [
    [part('100', 'street_number'), street, part('62701', 'postal_code')],
    { address: '100 Main Street', zip: '62701' },
  ],
  [
    [street, part('Idaho', 'administrative_area_level_1', 'political')],
    { address: 'Main Street', state: 'Idaho' },
  ],
  [[part('Boise', 'locality'), part('Downtown', 'political', 'locality')], { city: 'Boise' }],
])('a place of %j fills in %j and empties the rest', (components, filled) => {
  expect(addressOf(components)).toEqual({ address: '', city: '', state: '', zip: '', ...filled });
});

describe('a street field', () => {
  @Component({
    template: `<input
      svAddressCompletion
      (suggestionPicked)="arrivals.push($event)"
      (addressPicked)="picked.push($event)"
    />`,
    imports: [AddressCompletion],
  })
  class Form {
    readonly picked: PickedAddress[] = [];
    /**
     * Kept rather than awaited, so that a test can look at a promise before and after it ends.
     */
    readonly arrivals: Promise<void>[] = [];
  }

  let fixture: ComponentFixture<Form>;
  let field: HTMLInputElement;
  let picked: PickedAddress[];
  // Searched for in the whole document, because the overlay hangs outside the form. A function,
  // because the list comes and goes.
  const options = () => document.querySelectorAll('[role=option]');
  const press = (key: string) => field.dispatchEvent(new KeyboardEvent('keydown', { key }));
  // The question goes out only after the typing pause, so this tries again until the request is
  // there. Finding it also takes it off the backend's list, and a later search sees just newer
  // ones.
  const asked = (path: string) =>
    vi.waitFor(() => TestBed.inject(HttpTestingController).expectOne(({ url }) => url.endsWith(path)), 4000);

  function type(text: string) {
    field.value = text;
    // Setting the value from code fires no event.
    field.dispatchEvent(new Event('input'));
  }

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    TestBed.inject(NetworkService).setOnline(true);
    fixture = TestBed.createComponent(Form);
    await fixture.whenStable();
    picked = fixture.componentInstance.picked;
    field = (fixture.nativeElement as HTMLElement).querySelector('input')!;
    // Without the focus the field would take the text for autofill and ask nothing.
    field.focus();
    type('Main');
    // Both suggestions read the same, so the id in the next request is what tells which one was
    // picked.
    const structuredFormat = { mainText: { text: 'Main Street' }, secondaryText: { text: 'Salem, OR' } };
    const suggestions = ['a', 'b'].map((placeId) => ({
      placePrediction: { placeId, structuredFormat },
    }));
    (await asked(':autocomplete')).flush({ suggestions });
    await vi.waitFor(() => expect(options()).toHaveLength(2));
  });

  it('gives the address of the suggestion picked with the keys', async () => {
    // With nothing chosen yet, the arrow up wraps round to the last of the two, "b".
    ['ArrowUp', 'Enter'].forEach(press);
    (await asked('/places/b')).flush({ addressComponents: [street] });
    expect(picked).toMatchObject([{ address: 'Main Street' }]);
    expect(options()).toHaveLength(0);
  });

  it('can be pressed by a screen reader, which moves the focus there first and gets it back', async () => {
    const option = options()[1] as HTMLElement;
    // The field loses the focus to something inside the list, which therefore stays open.
    option.focus();
    option.click();
    (await asked('/places/b')).flush({ addressComponents: [street] });
    expect(picked).toMatchObject([{ address: 'Main Street' }]);
    expect(options()).toHaveLength(0);
    expect(document.activeElement).toBe(field);
  });

  it('closes the list when the focus leaves it without a choice', () => {
    (options()[0] as HTMLElement).focus();
    expect(options()).toHaveLength(2);
    // Here the focus goes nowhere, so the list closes.
    (options()[0] as HTMLElement).blur();
    expect(options()).toHaveLength(0);
  });

  it('drops a picked address that is still on its way when the user types on', async () => {
    ['ArrowDown', 'Enter'].forEach(press);
    const request = await asked('/places/a');
    // One letter is too short for a new search, yet it must cancel the pending address.
    type('M');
    expect(request.cancelled).toBe(true);
  });

  // Title and area of the suggestion, which the form gets when the full address can't be had.
  const listed = 'Main Street, Salem, OR';
  // Each row ends the wait in its own way and names the addresses the form should have by then. A
  // failure or a lost signal falls back to the listed text. Typing on or closing the form cancels
  // the request and gives nothing, but the promise must still end, or a form that waits for it
  // would hang.
  it.each<[string, (request: TestRequest) => void, string[]]>([
    [
      'with the address in the form',
      (request) => request.flush({ addressComponents: [street] }),
      ['Main Street'],
    ],
    ['when the map platform fails', (request) => request.error(new ProgressEvent('error')), [listed]],
    ['when the user types on', () => type('Ma'), []],
    ['when the signal goes', () => TestBed.inject(NetworkService).setOnline(false), [listed]],
    ['when the form goes', () => fixture.destroy(), []],
  ])('ends the wait for a picked address %s', async (_, end, addresses) => {
    ['ArrowDown', 'Enter'].forEach(press);
    const ended = vi.fn();
    const [arrival] = fixture.componentInstance.arrivals;
    // Copies the addresses when the promise ends, which shows that the address was in the form by
    // then.
    const wait = arrival.then(() => ended(picked.map(({ address }) => address)));
    const request = await asked('/places/a');
    expect(ended).not.toHaveBeenCalled();
    end(request);
    await wait;
    expect(ended).toHaveBeenCalledWith(addresses);
  });

  it('is a plain field once the map platform is out of reach', async () => {
    type('Main Str');
    (await asked(':autocomplete')).error(new ProgressEvent('error'));
    // The failed search closes the open list and leaves the typed text alone.
    expect([options().length, field.value]).toEqual([0, 'Main Str']);
  });
});
