import type { Numeric } from '@/domain/Bids/Records/wire';
import { fixed, numberOf } from './numbers';

/** Stored prices were worked out with these seven decimals, not with 52 / 12. */
const weeksPerMonth = 4.3333333;

/** Hours per cleaning day. */
export interface BuildingHoursSummary {
  /** Of the standard tasks, which production rates apply to. */
  dailyAvgHoursStandard: Numeric;
  dailyAvgHoursCustom: Numeric;
}

export interface BuildingInputs {
  totalSqft: number;
  /** Whether production rates apply to the building. */
  prodRate: boolean;
  /** Visits per week. */
  buildingFrequency: number;
  /** None when the server has no hours for the bid. */
  hoursSummary?: BuildingHoursSummary;
  dayPorter?: { hoursPerVisit: number; visitsPerWeek: number };
}

export interface BuildingFigures {
  buildingFrequency: number;
  hasBuildingHours: boolean;
  /** Without the day porter. */
  hoursPerYear: number;
  /** Per cleaning day of the building, however often the porter comes. */
  dayPorterHrs: number;
  customTaskHrs: number;
  /** Recommended, with the day porter. */
  hoursPerDay: string;
}

export function calculateTotalSqft(areas: { qty: Numeric | null; sqft: Numeric | null }[]): number {
  return areas.reduce((total, { qty, sqft }) => total + numberOf(qty) * numberOf(sqft), 0);
}

/** Large buildings are cleaned faster. */
export function calculateProductionRateMultiplier(prodRate: boolean, totalSqft: number): number {
  if (!prodRate || totalSqft <= 20_000) return 1;
  if (totalSqft > 100_000) return 0.6526;
  const x = totalSqft / 10_000;
  return (
    -0.000408353874533085 * x ** 3 + 0.0100900750482376 * x ** 2 - 0.114022155094065 * x + 1.19214764174239
  );
}

export function calculateAverageHoursPerYear(building: BuildingInputs): number {
  const { prodRate, totalSqft, hoursSummary, buildingFrequency } = building;
  const standard = numberOf(hoursSummary?.dailyAvgHoursStandard);
  const custom = numberOf(hoursSummary?.dailyAvgHoursCustom);
  const daily = standard * calculateProductionRateMultiplier(prodRate, totalSqft) + custom;
  return daily * buildingFrequency * weeksPerMonth * 12;
}

export function calculateBuildingFigures(building: BuildingInputs): BuildingFigures {
  const { buildingFrequency, hoursSummary, dayPorter } = building;
  const hoursPerYear = calculateAverageHoursPerYear(building);
  const porterHoursPerWeek = dayPorter ? dayPorter.hoursPerVisit * dayPorter.visitsPerWeek : 0;
  const dayPorterHrs = buildingFrequency ? porterHoursPerWeek / buildingFrequency : 0;
  const crewHours = fixed(hoursPerYear / 52 / buildingFrequency, 1);
  return {
    buildingFrequency,
    hasBuildingHours: !!hoursSummary,
    hoursPerYear,
    dayPorterHrs,
    customTaskHrs: numberOf(hoursSummary?.dailyAvgHoursCustom),
    hoursPerDay: fixed(Number(crewHours) + dayPorterHrs, 1),
  };
}

export const hoursPerMonth = (hoursPerDay: string, buildingFrequency: number) =>
  numberOf(hoursPerDay) * buildingFrequency * weeksPerMonth;
