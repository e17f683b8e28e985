import { Pipe, type PipeTransform } from '@angular/core';

const feetPerMetre = 3.2808399;
const factors = { length: feetPerMetre, area: feetPerMetre ** 2 };

export type Measure = keyof typeof factors;
type Amount = number | string | null | undefined;

const numberOf = (value: Amount) => parseFloat(String(value)) || 0;

/**
 * Lengths and areas are kept in feet. For a metric user these give metres to show and feet to save, unrounded;
 * for others the value as it is.
 */
export function convertFtToMetric<T extends Amount>(
  value: T,
  isMetric: boolean,
  measure: Measure,
): T | number {
  return isMetric ? numberOf(value) / factors[measure] : value;
}

export function convertMetricToFt<T extends Amount>(
  value: T,
  isMetric: boolean,
  measure: Measure,
): T | number {
  return isMetric ? numberOf(value) * factors[measure] : value;
}

@Pipe({ name: 'svConvertFtToMetric' })
export class ConvertFtToMetric implements PipeTransform {
  readonly transform = convertFtToMetric;
}

@Pipe({ name: 'svConvertMetricToFt' })
export class ConvertMetricToFt implements PipeTransform {
  readonly transform = convertMetricToFt;
}
