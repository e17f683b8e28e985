import { Injectable } from '@angular/core';
import { ServerActions } from '@/common/Requests/serverActions';
import type { Numeric } from '../Records/wire';

/** How often a janitorial building or area is cleaned. */
export interface BuildingFrequency {
  bfrequencyid: string;
  bfrequencydesc: string;
  /** Visits per week, a decimal. */
  bfrequency: string;
  printorder: string;
}

/** Prices recognise it by its id, tickets by its label. */
export const oneTimeFrequency = { id: '12', label: 'One-Time' } as const;

@Injectable({ providedIn: 'root' })
export class BuildingFrequencyService extends ServerActions {
  readonly getBuildingFrequencies = this.read<void, BuildingFrequency[]>(
    '/Janitorial/BuildingFrequency/getBuildingFrequencies',
  );
  /** The server has this one action under a misspelt database. */
  readonly getBuildingFrequency = this.read<{ frequencyId: Numeric }, BuildingFrequency[]>(
    '/Jnaitorial/BuildingFrequency/getBuildingFrequency',
  );
  readonly getFreqDesc = this.read<{ reportid: string }, { descr?: string } | null>(
    '/Janitorial/BuildingFrequency/getFreqDesc',
  );
}
