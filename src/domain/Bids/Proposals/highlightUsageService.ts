import { inject, Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import type { SaveResult } from '@/common/Requests/saveResult';
import { formatDate } from '@/common/Time/dateLibrary';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import type { Numeric } from '../Records/wire';
import { isOne } from './flags';
import { readHighlights, serviceHighlights, systemPages } from './highlights';

type UsageField =
  | 'userId'
  | 'bidId'
  | 'printDate'
  | (typeof systemPages)[number]['usage']
  | `${(typeof serviceHighlights)[number]['key']}Highlight`;

const fields: UsageField[] = [
  'userId',
  'bidId',
  'printDate',
  ...systemPages.map(({ usage }) => usage),
  ...serviceHighlights.map(({ key }) => `${key}Highlight` as const),
];

/** The log of the highlight pages that were mailed. A bid has one row, however often its proposal is sent. */
@Injectable({ providedIn: 'root' })
export class HighlightUsageService extends Resource<Partial<Record<UsageField, Numeric | null>>> {
  private readonly timeZones = inject(TimeZoneService);

  constructor() {
    super('Janitorial/HighlightUsage', fields);
  }

  /** 1 when the bid has its row. */
  readonly checkBidUsage = this.read<{ userId: string; bidId: string }, Numeric | null>('checkBidUsage');

  /** `data` is what was just saved: the print options, or the row of a combined bid's member. */
  async prepareDataAndSave(
    userId: string,
    bidId: string,
    data: Partial<Record<string, unknown>>,
    usage: unknown,
  ): Promise<SaveResult> {
    if (isOne(usage)) return { outcome: 'saved', data: undefined };
    const highlights = readHighlights(data);
    return this.add({
      userId,
      bidId,
      printDate: formatDate(this.timeZones.getTodayUTC(), 'YYYY/MM/DD HH:mm') + ':00',
      ...Object.fromEntries(systemPages.map(({ usage, field }) => [usage, data[field]])),
      ...Object.fromEntries(
        serviceHighlights.map(({ key }) => [`${key}Highlight`, Number(highlights[key].checked)]),
      ),
    });
  }
}
