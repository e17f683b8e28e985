import type { Proposal } from '@/domain/Bids/Proposals/proposal';
import { janitorialPriceRecord } from '@/domain/Bids/Proposals/proposalSet';
import type { BuildingFigures } from './buildingFigures';
import { minProfitOf, projectTimeOf, type JanitorialPriceInputs } from './monthlyPrice';
import { numberOf } from './numbers';
import { hourlyRate, type JanitorialWorksheet } from './worksheet';

type Figure = Exclude<
  keyof JanitorialWorksheet,
  'isPriceBelowMin' | 'isFinalPriceBelowMin' | 'overheadChange' | 'otherChange' | 'profitChange'
>;

const differs = (now: JanitorialWorksheet, loaded: JanitorialWorksheet, figure: Figure) =>
  numberOf(now[figure]) !== numberOf(loaded[figure]);

export function hasUnsavedChanges(now: JanitorialWorksheet, loaded: JanitorialWorksheet): boolean {
  const figures = Object.keys(now).filter((key) => typeof now[key as Figure] === 'string') as Figure[];
  return figures.some((figure) => differs(now, loaded, figure));
}

const inputs = [
  'hours',
  'wages',
  'taxes',
  'overhead',
  'otherExpenses',
  'profit',
  'finalPrice',
] as const satisfies Figure[];

/** A percentage that is only suggested follows the other figures. */
const isTyped = (now: JanitorialWorksheet, field: Figure) =>
  (field !== 'overhead' || now.overheadChange) && (field !== 'profit' || now.profitChange);

/**
 * What was typed over the price as it was loaded, which stays when that is read again. The `unclear` fields count too:
 * the server may have an earlier value of theirs.
 */
export function typedFields(
  now: JanitorialWorksheet,
  loaded: JanitorialWorksheet,
  unclear: readonly string[],
): Partial<JanitorialWorksheet> {
  const typed = inputs.filter(
    (field) => unclear.includes(field) || (differs(now, loaded, field) && isTyped(now, field)),
  );
  return Object.fromEntries(typed.map((field) => [field, now[field]]));
}

/** Why the hours per day can't be saved, as markup. None typed means the recommended hours. */
export function hoursProblem(typed: string, building: BuildingFigures): string | undefined {
  const { dayPorterHrs: porter, customTaskHrs: custom } = building;
  const hours = numberOf(typed);
  if (!hours || porter + custom === 0 || hours > porter + custom) return undefined;
  const who = porter && custom ? 'Day Porter and Custom Task(s)' : porter ? 'Day Porter' : 'Custom Task(s)';
  const combined = porter && custom ? ' combined' : '';
  const least = Number((toNextTenth(porter) + toNextTenth(custom)).toFixed(1));
  return `Hours/day must be greater than<br>${who} hours/day${combined}.<br> (${least} hrs.)`;
}

// Cuts off the noise of binary fractions first, which would round 2.3 up to 2.4.
const toNextTenth = (hours: number) => Math.ceil(Number((hours * 10).toPrecision(12))) / 10;

/** The bid's row as it is saved. A percentage that the user has typed over is no longer suggested. */
export function priceRecord(
  now: JanitorialWorksheet,
  loaded: JanitorialWorksheet,
  { building, proposals }: Pick<JanitorialPriceInputs, 'building' | 'proposals'>,
): Proposal {
  const { bid } = proposals;
  // Hours of 0 return the bid to the recommended ones, which its rate then goes by.
  const finalRate =
    now.finalPrice && !numberOf(now.hours)
      ? hourlyRate(numberOf(now.finalPrice), projectTimeOf(building.hoursPerDay, building))
      : now.finalRate;
  const ownHours = numberOf(bid['userhours']) !== 0 || differs(now, loaded, 'hours');
  const record = janitorialPriceRecord(bid, {
    figures: {
      wages: now.wages,
      taxes: now.taxes,
      overhead: now.overhead,
      otherexpenses: now.otherExpenses,
      profit: now.profit,
      minprofit: now.finalPrice === undefined ? undefined : minProfitOf(proposals),
      finalprice: now.finalPrice,
      hourly_rate: finalRate,
    },
    userhours: ownHours ? now.hours : undefined,
    changed: {
      overhead: !!now.overheadChange && differs(now, loaded, 'overhead'),
      otherexpenses: !!now.otherChange && differs(now, loaded, 'otherExpenses'),
      profit: !!now.profitChange && differs(now, loaded, 'profit'),
    },
  });
  // Without this, taxes of 0 would be replaced by the recommended ones at the next load.
  const isUntaxed = numberOf(now.taxes) === 0 && differs(now, loaded, 'taxes');
  return isUntaxed ? { ...record, usetaxes: 'd' } : record;
}

/** The members of a typed figure: a mark that it was chosen goes with it. */
const membersOf = {
  hours: ['userhours'],
  wages: ['wages', 'usewages'],
  taxes: ['taxes', 'usetaxes'],
  overhead: ['overhead', 'overheadchange'],
  otherExpenses: ['otherexpenses', 'useother'],
  profit: ['profit', 'profitchange'],
  finalPrice: ['finalprice'],
} satisfies Record<(typeof inputs)[number], string[]>;

/** What a save changes of the bid's row. The other figures are filled in when it is sent. */
export function typedMembers(record: Proposal, typed: Partial<JanitorialWorksheet>): Proposal {
  const names = inputs.filter((field) => field in typed).flatMap((field) => membersOf[field]);
  return Object.fromEntries(['id', ...names].map((name) => [name, record[name]]));
}
