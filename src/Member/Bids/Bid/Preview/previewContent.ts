/*
 * Reads a proposal from the web site and sends its changed page breaks back. Reading goes in a
 * fixed order: the stored settings, the site's active bid, then the page itself. A failed read
 * throws, while a save hands its outcome back as a result for the caller to look at.
 */
import { inject, Injectable } from '@angular/core';
import { parseList } from '@/common/Requests/answer';
import { RequestFailure } from '@/common/Requests/requestFailure';
import type { SaveResult } from '@/common/Requests/saveResult';
import { SitePages } from '@/common/Requests/sitePages';
import { BidService } from '@/domain/Bids/bidService';
import { SiteBids } from '@/domain/Bids/Opening/siteBids';
import { isYes } from '@/domain/Bids/Proposals/flags';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import type { TradeModule } from '@/wiring/tradeTable';
import type { PreviewInputs } from './previewInputs';
import { previewRequest, readPreviewReply, readSettings, type PreviewParams } from './previewReply';

/** A bid's proposal as the web site writes it, and where its pages break. */
@Injectable({ providedIn: 'root' })
export class PreviewContent {
  private readonly bids = inject(BidService);
  private readonly trades = inject(TradeBids);
  private readonly site = inject(SiteBids);
  private readonly pages = inject(SitePages);

  async read(trade: TradeModule, reportId: string, params: PreviewParams) {
    const { bidDB: db, bidTable: table } = trade;
    const stored = await this.bids.getProposalSettingsByReportId({ db, table, reportId });
    // The same settings shape the request, interpret the reply and tell whether the proposal part
    // is included, so all three agree.
    const settings = readSettings(trade, stored);
    // The page answers for the bid that the site's session works on, which may be another by now.
    if (!(await this.site.setActiveBidInSession(trade, reportId)))
      throw new RequestFailure('refused', 0, 'The web site could not open the bid');
    const body = previewRequest(trade, settings, params);
    const text = await this.pages.postJson(`${trade.proposal.folder}getPreviewHTMLFromAngular.php`, body);
    const reply = parseList(text);
    // An answer did arrive, hence the status 200, but it can't be read as a list. The raw text
    // goes along with the failure.
    if (!reply) throw new RequestFailure('notAnAnswer', 200, 'Unexpected reply', text);
    return {
      inputs: readPreviewReply(trade, settings, reply),
      hasProposal: isYes(settings['ps_proposal']),
    };
  }

  /** Nothing to save for a proposal without specifications. */
  async savePageBreaks(trade: TradeModule, inputs: PreviewInputs): Promise<SaveResult | undefined> {
    const { jobSpecs, workSpecs, taskView } = inputs;
    // Janitorial bids have their breaks in `jobSpecs`, by area; the other trades have them in
    // `workSpecs`. Each is saved only if its part is included in the proposal.
    if (trade.key === 'janitorial')
      return isYes(inputs['includeJobSpecs'])
        ? this.bids.saveJobSpecPageBreaks({ db: trade.bidDB, table: 'ProposalPrint', jobSpecs })
        : undefined;
    // No body means that there is nothing to send for this trade, even when work specifications
    // are included.
    const body = this.trades.getWorkSpecsDataByModule(trade, workSpecs, taskView);
    return body && isYes(inputs['includeWorkSpecs']) ? this.bids.saveWorkSpecPageBreaks(body) : undefined;
  }
}
