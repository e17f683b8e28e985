/*
 * Covers the rules of the customer form: which edits count as changes, how values are cut and
 * converted for storing, how much an e-mail list holds, how links are built and who may see the
 * alarm text. The draft cases start from `draftOf`, then edit, and compare what `toStore` or the
 * change flags give.
 */
import { describe, expect, it } from 'vitest';
import type { SessionUser } from '@/wiring/sessionUser';
import { alarmAccess } from './alarmAccess';
import { buildingLayout, customerLayout, type FormRecord } from './formLayout';
import { fitsInList } from './limits';
import { mailLink, phoneLink, textMessageLink, websiteLink } from '@/common/Utils/links';
import { PlaceDraft } from './placeDraft';

type Fields = Partial<FormRecord & { isActive: string; isCommercial: string }>;

/**
 * Each draft is named Acme unless the fields say otherwise, and follows the customer layout unless
 * another is passed.
 */
const draftOf = (fields: Fields = {}, layout = customerLayout('Customer')) =>
  new PlaceDraft(layout, { name: 'Acme', ...fields });

describe('a draft', () => {
  // Name, last name and main e-mail call for a follow-up; the additional addresses don't. In the
  // last case '' matches a null or missing value and '5' matches the number 5, so nothing is
  // unsaved.
  it.each<[Fields, { unsaved: boolean; followUp: boolean }]>([
    [{ title: 'Owner' }, { unsaved: true, followUp: false }],
    [{ isActive: '0' }, { unsaved: true, followUp: false }],
    [{ name: 'Apex' }, { unsaved: true, followUp: true }],
    [{ lastName: 'Wong' }, { unsaved: true, followUp: true }],
    [{ email: 'a@b.example' }, { unsaved: true, followUp: true }],
    [{ additional_email: 'a@b.example' }, { unsaved: true, followUp: false }],
    [{ isCommercial: '0' }, { unsaved: true, followUp: false }],
    // Typed and deleted again, and the same type chosen again.
    [
      { city: '', firstName: '', phone1Type: '5' },
      { unsaved: false, followUp: false },
    ],
  ])('judges the edit %j', (edit, expected) => {
    const draft = draftOf({ city: null, phone1Type: 5, isActive: '1', isCommercial: '1' });
    draft.change(edit);
    expect({ unsaved: draft.isChanged(), followUp: draft.followUpChanged() }).toEqual(expected);

    // Marking the stored values as saved makes them the new base, so both flags must fall back to
    // false after any of these edits.
    draft.markSaved(draft.toStore());
    expect([draft.isChanged(), draft.followUpChanged()]).toEqual([false, false]);
  });

  // Of 60 characters the customer layout stores 50, while `values` still gives all 60.
  it("shows a long text whole and stores it cut, but leaves a building's as it is", () => {
    const lastName = 'x'.repeat(60);
    const draft = draftOf({ lastName });
    expect(draft.values().lastName).toBe(lastName);
    expect(draft.toStore().lastName).toHaveLength(50);
    expect(draftOf({ lastName }, buildingLayout('Building')).toStore().lastName).toBe(lastName);
  });

  // Addresses are dropped whole from the end. Lengths of 2000 and 1998 both stay when nothing
  // follows, but a third address behind them costs the second its place as well.
  it.each([
    { lengths: [1500, 1500, 1500], kept: 2 },
    { lengths: [2000, 1998], kept: 2 },
    { lengths: [2000, 1998, 5], kept: 1 },
  ])('stores $kept of addresses that are $lengths long', ({ lengths, kept }) => {
    // Each address repeats its own index, so the comparison shows which ones were kept and not
    // just how many.
    const addresses = lengths.map((length, at) => String(at).repeat(length));
    expect(draftOf({ email: addresses.join(',') }).toStore().email).toBe(addresses.slice(0, kept).join(','));
  });

  it.each(['🧹', '🇺🇸', '👩‍🔧'])('cuts before %s, not through it', (emoji) => {
    // Together with the emoji this makes 51 UTF-16 units, one too many. For the broom, which takes
    // 2, `start` has 49 and is all that remains. With one x fewer in front the emoji ends exactly
    // at 50, so only the x behind it is cut.
    const start = 'x'.repeat(51 - emoji.length);
    expect(draftOf({ lastName: start + emoji }).toStore().lastName).toBe(start);
    expect(draftOf({ lastName: `${start.slice(1)}${emoji}x` }).toStore().lastName).toBe(
      start.slice(1) + emoji,
    );
  });

  it("stores line breaks as markup, always both e-mail lists, and never the photo's fields", () => {
    const draft = draftOf({ hasPhoto: '0', photoNum: '3' });
    draft.change({ notes: 'Key\nCode' });
    // Both lists appear as '' though they were never set. `toEqual` ignores undefined properties,
    // so the photo's fields may be absent or undefined.
    expect(draft.toStore()).toEqual({ name: 'Acme', notes: 'Key<br>Code', email: '', additional_email: '' });
  });

  it('stores notes that nobody edited as they came', () => {
    // One line break stands between tags and one inside a tag, where a `<br>` would break the
    // markup. The edit of the city shows that a change elsewhere doesn't start the conversion.
    const notes = '<p>Map</p>\n<img\nsrc="/map.png">';
    const draft = draftOf({ notes });
    draft.change({ city: 'Salem' });
    expect(draft.toStore().notes).toBe(notes);
  });
});

it('takes an address as long as the list has room, with two for each separator', () => {
  const list = ['a'.repeat(2000)];
  // 2000 + 2 + 1998 is exactly 4000 and fits; one character more makes 4001.
  expect(fitsInList(list, 'b'.repeat(1998), 4000)).toBe(true);
  expect(fitsInList(list, 'b'.repeat(1999), 4000)).toBe(false);
});

it.each([
  [websiteLink, 'HTTP://WWW.Acme.example', 'HTTP://WWW.Acme.example'],
  [websiteLink, 'https://shop.acme.example', 'https://shop.acme.example'],
  [websiteLink, 'www.acme.example', 'https://www.acme.example'],
  [websiteLink, 'acme.example/a?b', 'https://www.acme.example/a?b'],
  [websiteLink, ' ', ''],
  [phoneLink, '+1 503 #12', 'tel:+1%20503%20%2312'],
  [phoneLink, null, ''],
  [textMessageLink, '5035550185;911?body=Hi', 'sms:5035550185%3B911%3Fbody%3DHi'],
  [mailLink, 'a@b.example,c@d.example?bcc=e@f', 'mailto:a@b.example,c@d.example%3Fbcc%3De%40f'],
  [mailLink, '', ''],
])('makes the link of case %#', (link, stored, expected) => {
  expect(link(stored)).toBe(expected);
});

// The full right alone allows editing. Together with a restriction to buildings it allows only
// reading, even though the read-only flag isn't set in that case.
it.each<[Partial<SessionUser>, string]>([
  [{ access_alarms_full: '0', access_alarms_read_only: '0' }, 'none'],
  [{ access_alarms_full: '0', access_alarms_read_only: '1' }, 'read'],
  [{ access_alarms_full: '1', hasBuildingRestrictions: '1' }, 'read'],
  [{ access_alarms_full: '1' }, 'edit'],
])('gives a user with %j this much of the alarm: %s', (rights, expected) => {
  expect(alarmAccess(rights as SessionUser)).toBe(expected);
});
