/*
 * Reads and deletes a user's signature settings and prepares records of them. One list of trades
 * yields both the flag types and most of the field names given to the base class, so a trade added
 * there reaches both. createFrom then brings the different spellings of on and off to one form.
 */
import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';

/**
 * `as const` keeps the literal names, from which the types below are built: 'tile' gives
 * coverLetter_tile and agreement_tile.
 */
const trades = [
  'janitorial',
  'maid',
  'construction',
  'tile',
  'moving',
  'carpet',
  'disinfect',
  'window',
] as const;
type Trade = (typeof trades)[number];
type FlagName =
  | `coverLetter_${Trade}`
  | `agreement_${Trade}`
  | `liabilityWaiver_${'janitorial' | 'disinfect'}`
  | 'glassWaiver_construction';

export type SignaturePrefs = Partial<Record<FlagName, number | string | boolean>> & {
  id?: string;
  userAccessId?: string;
  name?: string;
  signatureType?: string;
  fontFamily?: string;
};

/** On which papers a user's signature stands, and how it looks. */
@Injectable({ providedIn: 'root' })
export class SignaturePrefsService extends Resource<SignaturePrefs> {
  constructor() {
    super('Janitorial/SignaturePrefs', [
      'id',
      'userAccessId',
      ...trades.map((trade) => `coverLetter_${trade}` as const),
      ...trades.map((trade) => `agreement_${trade}` as const),
      'liabilityWaiver_janitorial',
      'liabilityWaiver_disinfect',
      'glassWaiver_construction',
      'name',
      'signatureType',
      'fontFamily',
    ]);
  }

  readonly getPrefsByUserAccessId = this.read<object, SignaturePrefs>('getPrefsByUserAccessId');
  readonly deleteSignature = this.write<object>('deleteSignature', anyRecord);

  /** Flags travel as 1 and 0; everything else as it is. */
  override createFrom(record: Partial<SignaturePrefs>): Partial<SignaturePrefs> {
    // The base class builds the record first. The conversion then goes by each value, not by the
    // name of its field.
    const fields = Object.entries(super.createFrom(record));
    return Object.fromEntries(fields.map(([name, value]) => [name, toNumberFlag(value)]));
  }
}

/**
 * The comparisons are strict: null, undefined, 2 and 'Arial' come back unchanged, while an empty
 * text counts as off.
 */
function toNumberFlag(value: unknown): unknown {
  if (value === true || value === 1 || value === '1') return 1;
  if (value === false || value === 0 || value === '0' || value === '') return 0;
  return value;
}
