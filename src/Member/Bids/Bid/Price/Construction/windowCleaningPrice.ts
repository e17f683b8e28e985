import { cappedWage, mapRange, shareOf, toWhole, wageFactor, withDecimals, type Range } from '../figures';
import { baseWage } from './constructionPrice';

// Prices of the windows that are cleaned after construction work, by the pane.

const conditionShares = [-0.0975, -0.0488, 0, 0.0488, 0.0975];
const accessibilityShares = [-0.0525, -0.0263, 0, 0.0263, 0.0525];
const wageShare = 0.025;

const toThousandths = (value: number) => toWhole(Number(withDecimals(value * 1000, 1))) / 1000;

/** 5 % below and above the base price, each 15 % dearer. */
const paneRange = (base: number): Range =>
  mapRange({ low: 0.95, high: 1.05 }, (share) => toThousandths(toThousandths(base * share) * 1.15));

/** Also what a pane of the first floor costs from outside. */
const insidePane = paneRange(4.25);
const upperOutsidePane = paneRange(8.5);

export interface WindowWork {
  /** Keys from "1", very good, to "5", very bad. */
  condition: unknown;
  accessibility: unknown;
  firstFloorPanes: number;
  /** Those above the first floor. */
  upperPanes: number;
}

export interface WindowPrices {
  in: Range;
  out: Range;
  inOut: Range;
}

export function windowCleaningPrice(
  { condition, accessibility, firstFloorPanes, upperPanes }: WindowWork,
  wage: number,
): WindowPrices {
  const wageTerm = toThousandths((cappedWage(wage) - baseWage) * wageShare);
  const adjusted = (pane: Range) =>
    mapRange(
      pane,
      (price) =>
        (price +
          price * shareOf(conditionShares, condition) +
          price * shareOf(accessibilityShares, accessibility) +
          price * wageTerm) *
        wageFactor(wage),
    );
  const [inside, upperOutside] = [adjusted(insidePane), adjusted(upperOutsidePane)];
  const price = (end: 'low' | 'high') => {
    const indoors = inside[end] * firstFloorPanes + inside[end] * upperPanes;
    const outdoors = inside[end] * firstFloorPanes + upperOutside[end] * upperPanes;
    return { in: toWhole(indoors), out: toWhole(outdoors), inOut: toWhole(indoors + outdoors) };
  };
  const [low, high] = [price('low'), price('high')];
  const range = (work: keyof WindowPrices): Range => ({ low: low[work], high: high[work] });
  return { in: range('in'), out: range('out'), inOut: range('inOut') };
}
