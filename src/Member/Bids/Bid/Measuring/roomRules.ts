import type { Surface } from '@/domain/Bids/Records/bidArea';
import type { Numeric } from '@/domain/Bids/Records/wire';
import type { RoomDraft, RoomKind } from './roomDraft';
import { toTenth } from './roomFigures';
import { figure } from './units';

/** How one of the three room forms differs from the others. */
export interface RoomRules {
  /** Whole feet are exact enough. Metres have decimals in any case. */
  inputs: 'whole' | 'decimal';
  /** Drop-downs named "Floor" and "Difficulty", or rows of buttons. */
  choices: 'select' | 'buttons';
  surfaces: readonly { code: Surface; name: string }[];
  /** The area of a room with these sides; empty while one is missing. */
  area(length: Numeric, width: Numeric): Numeric;
  /** Shown always with one decimal, or unrounded and only for several rooms. */
  total: 'always' | 'ofSeveral';
  asksLayoutQuantity: boolean;
  help: { stairwells: string; stories: string };
  /** Messages for what is missing. Without one it may be missing; a quantity then becomes 1. */
  missing: { stairwells: string; stories: string; quantity?: string; surface?: string; density?: string };
}

const enterMeasurements = 'Enter Measurements';

export const roomsScreenRules: RoomRules = {
  inputs: 'decimal',
  choices: 'select',
  surfaces: [
    { code: 'carpet', name: 'carpet' },
    { code: 'hardwax', name: 'waxable' },
    { code: 'hardnonwax', name: 'non-wax' },
    { code: 'wood', name: 'wood' },
  ],
  area: (length, width) =>
    figure(length) && figure(width) ? (figure(length) * figure(width)).toFixed(1) : '',
  total: 'always',
  asksLayoutQuantity: true,
  help: { stairwells: '# of stairwells<br>(not steps)', stories: 'levels or floors<br>(i.e. 2 story bldg)' },
  missing: { stairwells: 'Enter Stairwells', stories: 'Enter Stories', quantity: enterMeasurements },
};

const choicesMissing = { surface: 'Select Floor Type', density: 'Select Density' };

export const formEditorRules: RoomRules = {
  inputs: 'decimal',
  choices: 'buttons',
  surfaces: [
    { code: 'hardwax', name: 'wax' },
    { code: 'carpet', name: 'carpet' },
    { code: 'hardnonwax', name: 'non-wax' },
    { code: 'wood', name: 'wood' },
  ],
  area: (length, width) =>
    length === '' || width === '' ? '' : withoutNoise(figure(length) * figure(width)),
  total: 'ofSeveral',
  asksLayoutQuantity: true,
  help: { stairwells: '# of stairwells (not steps)', stories: 'levels or floors (i.e. 2 story building)' },
  missing: { stairwells: 'Enter Quantity', stories: 'Enter Stories', ...choicesMissing },
};

export const addFormRules: RoomRules = {
  ...formEditorRules,
  inputs: 'whole',
  asksLayoutQuantity: false,
  missing: {
    stairwells: enterMeasurements,
    stories: enterMeasurements,
    quantity: enterMeasurements,
    ...choicesMissing,
  },
};

/** 12.3 × 4.1 is 50.43, where floating point gives 50.42999999999999. */
export function withoutNoise(product: number): number {
  return Number(product.toPrecision(13));
}

/** A side sets the area; a typed area empties the sides. */
export function withSize(
  draft: RoomDraft,
  field: 'length' | 'width' | 'sqft',
  value: Numeric,
  rules: RoomRules,
): RoomDraft {
  const changed = { ...draft, [field]: value };
  if (field !== 'sqft') return { ...changed, sqft: rules.area(changed.length, changed.width) };
  // The rounded figure that the field shows is no new area.
  const isOnlyRounded =
    figure(draft.length) > 0 && value !== '' && figure(value) === toTenth(figure(draft.sqft));
  return isOnlyRounded ? draft : { ...changed, length: '', width: '' };
}

/** The message for the first thing that keeps the draft from being saved. */
export function problemOf(draft: RoomDraft, kind: RoomKind, { missing }: RoomRules): string | undefined {
  const isStairs = kind === 'stairwells';
  const checks: [isGiven: unknown, message: string | undefined][] = [
    [draft.description.trim(), 'Enter Description'],
    [figure(draft.qty), isStairs ? missing.stairwells : missing.quantity],
    [figure(draft.sqft), isStairs ? missing.stories : enterMeasurements],
    [draft.surface, missing.surface],
    [draft.density || kind !== 'densityRooms', missing.density],
  ];
  return checks.find(([isGiven, message]) => !isGiven && message)?.[1];
}
