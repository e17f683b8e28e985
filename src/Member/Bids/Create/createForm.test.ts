/*
 * Tests `CreateForm` from the outside: forms are built from a few places, types and tapped work
 * choices, then judged by what they offer, which messages they give and what they would send. Taps
 * are written as text: `11@4` ticks choice 11 with frequency 4, and `-11` unticks it. The groups
 * cover the customer, restoring a form after a detour, the messages and the exact request for each
 * trade listed.
 */
import { describe, expect, it } from 'vitest';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { moduleLookupConst, type TradeKey } from '@/wiring/tradeTable';
import { choicesAfter, home, weekly } from '../NewBid/testing/choices';
import { CreateForm, type CreateStart, type EnteredBid } from './createForm';

/**
 * An active commercial customer by default. A null `buildingId` stands for the main address, and
 * `more` turns the entry into a building or a prospect.
 */
const place = (id: string, name: string, more = {}) =>
  ({
    id,
    name,
    buildingId: null,
    isProspect: '0',
    isActive: '1',
    isCommercial: '1',
    ...more,
  }) as CustomerBuildingEntry;
/**
 * The tests pick these by index, so the order matters: 0 and 1 belong to customer 12, 2 is the one
 * residential place and 3 the one prospect.
 */
const places = [
  place('12', 'Main Street'),
  place('12', 'Main Street', { buildingId: '5', secondaryName: 'North Wing' }),
  place('13', 'Miller', { isCommercial: '0' }),
  place('14', 'Brewery', { isProspect: '1' }),
  // Of these two the user may see buildings only.
  place('15', 'Maple Court', { buildingId: '6', secondaryName: 'House B' }),
  place('16', 'Elm Park', { buildingId: '7', secondaryName: 'East' }),
  place('16', 'Elm Park', { buildingId: '8', secondaryName: 'West' }),
];
const office = { id: '1', name: 'Office', isResidential: false };
const house = { id: '21', name: 'House', isResidential: true };

/**
 * With 'Main Street' and 'Main Street - 3' taken, the next proposal is 'Main Street - 4': it goes
 * past the highest number and doesn't fill the gap.
 */
function formOf(key: TradeKey, start: Partial<CreateStart> = {}, choices = choicesAfter(key)) {
  return new CreateForm(
    moduleLookupConst[key].newBid,
    { kind: 'customer', isCustomerFixed: false, userAccessId: '61', ...start },
    { existingNames: ['Main Street', 'Main Street - 3'], places, buildingTypes: [office, house], choices },
  );
}

/**
 * A form with Miller as customer and, where the trade has building types, Office as type. What is
 * still missing then comes from the taps or `more`.
 */
function filled(key: TradeKey, taps = '', more = {}) {
  const form = formOf(key, {}, choicesAfter(key, taps, more));
  form.choosePlace(places[2]);
  if (moduleLookupConst[key].newBid.buildingTypes) form.changeBuildingType(office);
  return form;
}

/**
 * The round trip through JSON drops undefined fields but keeps null, as a JSON request body would.
 * The tests rely on telling the two apart.
 */
const sent = (form: CreateForm) => JSON.parse(JSON.stringify(form.data())) as object;
const offeredPlaces = (form: CreateForm) => form.placeGroups().flatMap((group) => group.items);

describe('the customer', () => {
  it('is fixed when the form is opened from their tab', () => {
    // Customer 13 has a single place, so there is nothing to pick.
    expect(formOf('carpet', { customerId: '13', isCustomerFixed: true }).onlyPlace()).toBe(places[2]);
    // Customer 12 has a main address and a building. Both stay on offer, and the main address is
    // preselected.
    const form = formOf('carpet', { customerId: '12', isCustomerFixed: true });
    expect([form.onlyPlace(), form.place(), form.name.text()]).toEqual([
      undefined,
      places[0],
      'Main Street - 4',
    ]);
    expect(offeredPlaces(form)).toEqual(places.slice(0, 2));
    // For this preselected address the field is left out, whereas the address picked in `filled`
    // sends null.
    expect(sent(form)).not.toHaveProperty('Report__customerBuildingId');
    form.choosePlace(places[1]);
    expect(sent(form)).toMatchObject({
      Report__reportname: 'North Wing (Main Street)',
      Report__customerBuildingId: '5',
    });
  });

  it("gets no bid for a main address that the user can't see", () => {
    // The one visible building of customer 15 is taken in place of the main address.
    expect(sent(formOf('carpet', { customerId: '15', isCustomerFixed: true }))).toMatchObject({
      Report__reportname: 'House B (Maple Court)',
      Report__customerBuildingId: '6',
    });
    // Customer 16 has two buildings and no main address in the list, so nothing is preselected and
    // the user is asked.
    const undecided = formOf('carpet', { customerId: '16', isCustomerFixed: true });
    expect(undecided.messages()).toContain('Select Prospect or Customer');
  });

  it('and the type stay chosen when the lists are switched', () => {
    const form = filled('carpet');
    form.isResidential.set(true);
    expect([offeredPlaces(form)[0], form.buildingTypes()]).toEqual([places[2], [house]]);
    // The lists change but the choices don't: customer 13 and type 1 are still sent although
    // neither is on offer now. Only the link type follows the switch.
    form.kind.set('prospect');
    expect(offeredPlaces(form)).toEqual([places[3]]);
    expect(sent(form)).toMatchObject({
      Report__linkType: 'prospect',
      Report__linkId: '13',
      Report__buildingType_id: '1',
    });
  });
});

// The detour in small: fill a form, store its entries, build a new one from them and compare the
// requests. The trades differ in what has to survive: window has work with frequencies, maid has
// rooms and services, move in/out has layouts.
it.each<[TradeKey, string, object]>([
  ['window', '3@4 21@6', {}],
  ['maid', '40 45 42', home],
  ['moving', '', {}],
])('keeps what a %s bid was given while its customer is added', (key, taps, more) => {
  const before = filled(key, taps, more);
  before.name.type('Before the holidays');
  before.layouts.set([{ id: '2', name: 'Two rooms' }]);
  before.isResidential.set(true);
  // Through JSON and back, so that entries which only work as live objects would fail here.
  const entered = JSON.parse(JSON.stringify(before.entered())) as EnteredBid;

  const after = formOf(key, { customerId: '13', entered });
  // The typed name must hold against the one that customer 13 would otherwise bring.
  expect([after.name.text(), after.messages()]).toEqual(['Before the holidays', []]);
  after.choosePlace(places[2]);
  expect(sent(after)).toEqual(sent(before));
  // The layouts are found by the row on offer.
  expect(after.buildingType()).toBe(before.buildingType());
  // Without a new customer, the earlier one has to come back from the entries alone.
  expect(sent(formOf(key, { entered }))).toEqual(sent(before));
});

describe('messages', () => {
  it.each<[TradeKey, string]>([
    ['janitorial', 'Type, Frequency'],
    ['maid', 'Type, Beds, Baths, Work'],
    ['window', 'Work'],
    ['moving', 'Type, Layouts'],
    ['disinfecting', 'Type, Work'],
  ])('of an untouched %s form', (key, lacks) => {
    // 'Type, Frequency' becomes 'Select Type' and 'Select Frequency'. The order counts, since
    // whole arrays are compared: name, customer, then what the trade lacks.
    const own = lacks.split(', ').map((what) => `Select ${what}`);
    expect(formOf(key).messages()).toEqual(['Enter a Bid Name', 'Select Prospect or Customer', ...own]);
  });

  // Ticks that need something else. Choice 12 of carpet lacks a frequency, while 13 no longer
  // matters once unticked, and 11 regains its 4 when ticked again. Tile 40 does without its own
  // frequency beside 38, but isn't enough alone. For window, service 21 can't stand without a
  // cleaning type.
  it.each<[TradeKey, string, string[]]>([
    ['carpet', '11@4 12 13@4 -13', ['Select Frequency']],
    ['carpet', '11@4 -11 11', []],
    ['tile', '38@4 40', []],
    ['tile', '38@4 40 -38', ['Select Work']],
    ['window', '21@4', ['Select Work']],
    ['window', '1@4 21', ['Select Frequency']],
    ['maid', '40 44 -40', ['Select Work']],
    ['maid', '40 41', ['Select Frequency (Maid)']],
  ])('of %s after %s', (key, taps, messages) => {
    expect(filled(key, taps, home).messages()).toEqual(messages);
  });
});

describe('the request', () => {
  // Shared by several trades. The null says that Miller's main address was picked rather than a
  // building.
  const head = {
    userAccessId: '61',
    Report__reportname: 'Miller',
    Report__linkType: 'customer',
    Report__linkId: '13',
    Report__customerBuildingId: null,
  };
  // Window goes without this, as its form has no building types.
  const typed = { ...head, Report__buildingType_id: '1' };

  // prettier-ignore
  it.each<[TradeKey, string, object, object]>([
    ['janitorial', '', weekly, { userAccessId: '61', report__reportname: 'Miller', report__linkType: 'customer', report__linkId: '13',
      report__customerBuildingId: null, report__buildingtypeid: '1', report__userAccess_id: '61', report__frequencyid: '1' }],
    ['disinfecting', '8', {}, { userAccessId: '61', DisinfectBid__bidName: 'Miller', DisinfectBid__customerId: '13', DisinfectBid__linkId: '13',
      DisinfectBid__customerBuildingId: null, DisinfectBid__buildingTypeId: '1', numWorkTypes: 2, DisinfectWorktype_2: '8' }],
    ['maid', '40 45 42', home, { ...typed, Report__bedrooms: 3, Report__bathrooms: 2.5, maidService_cb: '40', weekly_cb: null,
      biWeekly_cb: '45', monthly_cb: null, initialCleaning_cb: null, deepCleaning_cb: '42', annualCleaning_cb: null }],
    ['maid', '40 45 42 -40', home, { ...typed, Report__bedrooms: 3, Report__bathrooms: 2.5, maidService_cb: null, weekly_cb: null,
      biWeekly_cb: null, monthly_cb: null, initialCleaning_cb: null, deepCleaning_cb: '42', annualCleaning_cb: null }],
    ['carpet', '11@4 -11 13@6', {}, { ...typed, numWorkTypes: 3, Worktype_3: '13', frequency_3: '6' }],
    ['tile', '38@4 40', {}, { ...typed, numWorkTypes: 6, Worktype_5: '38', frequency_5: '4', Worktype_6: '40', frequency_6: '4' }],
    ['construction', '3', {}, { ...typed, numWorkTypes: 3, Worktype_2: '3' }],
    ['window', '3@4 21@6', {}, { ...head, numCleaningTypes: 3, Cleaningtype_3: '3', frequency_cleaningtype_3: '4',
      numServiceTypes: 2, Servicetype_1: '21', frequency_servicetype_1: '6', Report__isCommercial: 1 }],
  ])('for %s', (key, taps, more, data) => {
    // Entries are compared instead of objects, so the order of the fields counts as well. The
    // numbers in field names are slots, not ids, and the totals aren't the number of ticks: '38@4
    // 40' for tile sends slots 5 and 6 with a total of 6, and 40 takes over frequency 4. For maid,
    // unticking 40 also clears its frequency 45 but leaves 42.
    expect(Object.entries(sent(filled(key, taps, more)))).toEqual(Object.entries(data));
  });

  it('for move in/out repeats layouts, and has none of an earlier type', () => {
    const form = filled('moving');
    // The same layout twice means two of them, so the ids must not be reduced to a set.
    form.layouts.set(['2', '5', '2'].map((id) => ({ id, name: '' })));
    expect(sent(form)).toEqual({ ...typed, layoutIds: ['2', '5', '2'] });
    // Layouts belong to a building type; changing it empties them, and the form asks again.
    form.changeBuildingType(house);
    expect(form.messages()).toEqual(['Select Layouts']);
  });
});
