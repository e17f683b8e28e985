import { inject, Injectable } from '@angular/core';
import { ServerActions } from '@/common/Requests/serverActions';
import { BidService } from '../bidService';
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

/** A bid may have the id as a decimal. */
export const isSameFrequency = (a: Numeric | null | undefined, b: Numeric | null | undefined) =>
  Number(a) === Number(b);

@Injectable({ providedIn: 'root' })
export class BuildingFrequencyService extends ServerActions {
  private readonly bids = inject(BidService);

  /** As the Info tab offers them. Once it was open, a phone has them without a signal too. */
  readonly getOffered = (): Promise<BuildingFrequency[]> =>
    this.bids.viewList({ db: 'Janitorial', table: 'BuildingFrequency', sortParam: 'printorder' });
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
