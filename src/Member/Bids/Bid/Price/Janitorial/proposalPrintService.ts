import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import type { BuildingHoursSummary } from './buildingFigures';

@Injectable({ providedIn: 'root' })
export class ProposalPrintService extends Resource<never> {
  constructor() {
    super('Janitorial/ProposalPrint', []);
  }

  /** `reportData` is the bid's record as JSON. Empty for a bid without hours. */
  readonly buildingHoursSummaryByReport = this.read<
    { reportData: string; recacheMeta: boolean },
    BuildingHoursSummary[]
  >('buildingHoursSummaryByReport');
}
