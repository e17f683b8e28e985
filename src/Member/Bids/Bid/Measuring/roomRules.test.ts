/*
 * Checks the rules of the three room forms and the way of a room from the server's record to a
 * draft and back. The same inputs run through each form's rules where the forms differ, so the
 * tables show the differences side by side. Conversions are tried with metric units, and defaults
 * with feet.
 */
import { describe, expect, it } from 'vitest';
import { draftOf, newDraft, roomOf, type RoomDraft, type RoomKind } from './roomDraft';
import { addFormRules, formEditorRules, problemOf, roomsScreenRules, withSize } from './roomRules';
import { Units } from './units';

const [feet, metres] = [new Units(false), new Units(true)];
/**
 * A carpeted density room to start from; `fields` overrides single values.
 */
const room = (fields: Partial<RoomDraft> = {}) => ({
  ...newDraft('Hall', 'carpet', 'densityRooms'),
  ...fields,
});

describe('typing sizes', () => {
  // The rooms screen gives text with one decimal, and the other two give numbers. A side of 0
  // makes the area '' on the rooms screen but 0 in the form editor.
  it.each([
    [roomsScreenRules, '10', '12.5', '125.0'],
    [roomsScreenRules, '12.3', '4.1', '50.4'],
    [roomsScreenRules, '10', '0.0', ''],
    [formEditorRules, '12.3', '4.1', 50.43],
    [formEditorRules, '10', '0.0', 0],
    [addFormRules, 10, 12, 120],
    [addFormRules, 10, '', ''],
  ])('sides replace the area (%#): %s x %s', (rules, length, width, sqft) => {
    // The draft starts with an area of 7, so a result of 7 would mean that the old area had
    // survived.
    expect(withSize(room({ width, sqft: 7 }), 'length', length, rules).sqft).toBe(sqft);
  });

  it('an area empties the sides, unless the field was only left', () => {
    const sized = room({ length: '12.3', width: '4.1', sqft: 50.43 });
    expect(withSize(sized, 'sqft', '50', formEditorRules)).toMatchObject({
      length: '',
      width: '',
      sqft: '50',
    });
    // 50.43 is shown as 50.4. Leaving the field hands back that rounded figure, which must not
    // cost the draft its sides or its second decimal.
    expect(withSize(sized, 'sqft', '50.4', formEditorRules)).toEqual(sized);
  });
});

// The messages stand in the order of `forms` below: rooms screen, add form, form editor. With
// undefined, the form accepts the draft. The first row lacks two things and proves that the
// description is asked for first.
it.each<[RoomKind, Partial<RoomDraft>, ...(string | undefined)[]]>([
  ['rooms', { description: ' ', qty: '' }, 'Enter Description', 'Enter Description', 'Enter Description'],
  ['rooms', { sqft: '0.0' }, 'Enter Measurements', 'Enter Measurements', 'Enter Measurements'],
  ['rooms', { qty: '' }, 'Enter Measurements', 'Enter Measurements', undefined],
  ['stairwells', { qty: '', sqft: '' }, 'Enter Stairwells', 'Enter Measurements', 'Enter Quantity'],
  ['stairwells', { sqft: '' }, 'Enter Stories', 'Enter Measurements', 'Enter Stories'],
  ['densityRooms', { surface: '', density: null }, undefined, 'Select Floor Type', 'Select Floor Type'],
  ['densityRooms', { density: null }, undefined, 'Select Density', 'Select Density'],
  ['stairwells', { density: null }, undefined, undefined, undefined],
])('what the three forms say to %s with %o', (kind, fields, ...messages) => {
  const forms = [roomsScreenRules, addFormRules, formEditorRules];
  // An area of 3 is given unless the row sets its own, so that a row names only what it is about.
  expect(forms.map((rules) => problemOf(room({ sqft: 3, ...fields }), kind, rules))).toEqual(messages);
});

describe('between the editor and the server', () => {
  it('converts metres, but never stairwells and stories', () => {
    const saved = roomOf(room({ length: '3', width: '4', sqft: '12.0' }), 'rooms', metres);
    expect(saved.length).toBeCloseTo(9.8425197, 7);
    expect(saved.width).toBeCloseTo(13.1233596, 7);
    expect(saved.sqft).toBeCloseTo(129.1669254, 6);
    expect(draftOf({ sqft: '100', length: '10' }, 'rooms', metres)).toMatchObject({
      sqft: '9.3',
      length: '3.0',
    });

    // Even with metric units, 2 stairwells of 3 stories must come back as 2 and 3.
    const stairs = draftOf({ description: 'Back', qty: '2', sqft: '3' }, 'stairwells', metres);
    expect(roomOf(stairs, 'stairwells', metres)).toMatchObject({ qty: 2, sqft: 3 });
  });

  it('fills in what was left empty, and renews old surface codes', () => {
    const draft = draftOf({ sqft: '80', surface: 'wax' }, 'rooms', feet);
    const saved = roomOf({ ...draft, qty: '', length: '', width: '' }, 'rooms', feet);
    expect(saved).toMatchObject({ qty: 1, length: 0, width: 0, sqft: '80.0', surface: 'hardwax' });
  });
});
