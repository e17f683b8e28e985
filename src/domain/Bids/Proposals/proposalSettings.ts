import { inject, Injectable } from '@angular/core';
import { tableOf } from '@/common/Requests/changeKind';
import type { SaveResult } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import { CachedLists } from '@/offline/cachedLists';
import { moduleLookupConst, type TradeModule } from '@/wiring/tradeTable';
import { withMembers } from '../Areas/withMembers';
import { BidService } from '../bidService';
import type { Fields } from '../Records/wire';
import type { ProposalPrintOptions } from './printOptions';
import { writtenSettings } from './tradeProposal';

/** What each bid's proposal holds, with every choice that is saved or waits. */
@Injectable({ providedIn: 'root' })
export class ProposalSettings {
  private readonly service = inject(BidService);
  private readonly lists = inject(CachedLists);

  private readonly reads = new Map(
    Object.values(moduleLookupConst).map((trade) => [trade.key, this.follow(trade)]),
  );

  /** As stored: `readPrintOptions` and `readProposal` make it out. */
  read({ key }: TradeModule, reportId: string): Promise<Fields> {
    return this.reads.get(key)!({ reportId });
  }

  /** Takes what has changed, and all choices as shown. So does `save`. */
  saveJanitorial(changes: Partial<ProposalPrintOptions>, shown: ProposalPrintOptions): Promise<SaveResult> {
    const data = { ...changes, reportid: shown.reportid };
    return this.service.setReportProposalData({ data }, { shown: { data: shown } });
  }

  /** For every other trade. */
  save(
    { bidDB: db, bidTable: table }: TradeModule,
    reportId: string,
    changes: Fields,
    shown: Fields,
  ): Promise<SaveResult> {
    return this.service.setProposalSettingsByReportId({ db, table, reportId, ...changes }, { shown });
  }

  private follow(trade: TradeModule) {
    const read = withMembers<Fields>(this.service.getProposalSettingsByReportId, {
      db: trade.bidDB,
      table: trade.bidTable,
    });
    // Janitorial bids are read and written under two spellings of their table.
    const written = read.call({ table: trade.record.model });
    return this.lists.follow(read, {
      tables: [tableOf(written.url)],
      apply: (stored, change, { reportId }) => {
        const settings = writtenSettings(trade, change);
        return settings && sameText(settings.id, String(reportId))
          ? { ...stored, ...settings.fields }
          : stored;
      },
    });
  }
}
