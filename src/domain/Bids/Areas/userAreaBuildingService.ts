import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { sumsUp } from '@/common/Requests/subject';
import type { BidArea } from '../Records/bidArea';
import type { Fields, Numeric } from '../Records/wire';

/** The areas of janitorial bids. */
@Injectable({ providedIn: 'root' })
export class UserAreaBuildingService extends Resource<BidArea> {
  constructor() {
    super('Janitorial/Users_areaBuilding', []);
  }

  readonly getAreas_byReport = this.read<Fields, unknown>('getAreas_byReport');
  /** Empty, in any of the server's ways, when the bid has none. */
  readonly getDayPorter = this.read<{ reportId: string }, { frequencyid?: string } | '' | null>(
    'getDayPorter',
  );
  readonly getAreasForReport = this.read<
    { reportId: string },
    { qty: Numeric | null; sqft: Numeric | null }[]
  >('getAreasForReport');
  readonly setDayPorterPrintOrder = this.write<{ reportid: string }>('setDayPorterPrintOrder', sumsUp);
  /** The server drops its cached data of the bid by itself. */
  readonly delete = this.write<{ id: string; reportId: string }>('delete', ['id']);
}
