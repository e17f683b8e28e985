import { inject } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { convertFtToMetric, convertMetricToFt, type Measure } from '@/common/Filters/feetAndMetres';
import type { Numeric } from '@/domain/Bids/Records/wire';

/** Blank, missing and unreadable figures count as 0. */
export const figure = (value: Numeric | null | undefined): number => parseFloat(String(value)) || 0;

/** Feet or metres, as a user types and sees them. The server has feet. */
export class Units {
  readonly footageLabel: string;
  /** For the label of a field. */
  readonly footageTitle: string;

  constructor(readonly isMetric: boolean) {
    this.footageLabel = isMetric ? 'm²' : 'sq ft';
    this.footageTitle = isMetric ? 'M²' : 'Sq Ft';
  }

  shown(feet: Numeric | null | undefined, measure: Measure = 'area'): number {
    return convertFtToMetric(figure(feet), this.isMetric, measure);
  }

  /** Unrounded. For a user with feet, the value as it was typed. */
  stored(typed: Numeric, measure: Measure = 'area'): Numeric {
    return convertMetricToFt(typed, this.isMetric, measure);
  }
}

export const injectUnits = () => new Units(inject(SignedInUser).record.unitType === 'metric');
