import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { parseAnswer } from '@/common/Requests/answer';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { SitePages } from '@/common/Requests/sitePages';
import { BidService } from '@/domain/Bids/bidService';
import type { Fields } from '@/domain/Bids/Records/wire';
import { firstRow } from '@/domain/Bids/replies';
import { DisinfectReportService } from '@/domain/Bids/Trades/disinfectReportService';
import type { TradeModule } from '@/wiring/tradeTable';
import { CountSaves } from '../Bid/Measuring/countSaves';

/** Less the token, which is added last. */
interface BidCreateRequest {
  data: Fields;
  task: 'create' | 'copy' | 'import';
  module: string;
  userAccessId?: string;
}

/** The requests that make a bid. None is ever queued; each gives the new id or throws a `RequestFailure`. */
@Injectable({ providedIn: 'root' })
export class NewBidRequests {
  private readonly pages = inject(SitePages);
  private readonly bids = inject(BidService);
  private readonly disinfecting = inject(DisinfectReportService);
  private readonly user = inject(SignedInUser);
  private readonly countSaves = inject(CountSaves);

  /** Never told by the cache, which may be older than the bid. */
  async isNameInUse(db: string, { bidTable }: TradeModule, name: string): Promise<boolean> {
    return !!firstRow(
      await this.bids.getReportByName.liveOnly({ db, model: bidTable, name, user_id: this.user.userId }),
    );
  }

  create({ navName }: TradeModule, data: Fields): Promise<string> {
    return this.post({ data, task: 'create', module: navName });
  }

  async copy({ navName, newBid }: TradeModule, bidId: string, newName: string): Promise<string> {
    await this.countSaves.settled();
    if (!newBid.copiesByApi)
      return this.post({ data: { newName, duplicate_reportId: bidId }, task: 'copy', module: navName });
    const result = await this.disinfecting.createCopy({ originalBidId: bidId, newBidName: newName });
    return requireId(dataOrThrow(result));
  }

  import({ navName }: TradeModule, userAccessId: string, data: Fields): Promise<string> {
    return this.post({ task: 'import', module: navName, userAccessId, data });
  }

  private async post(request: BidCreateRequest): Promise<string> {
    const body = { ...request, token: this.user.token };
    const reply = await this.pages.postJson('/modules/createFromAngular.php', body);
    return requireId(parseAnswer(reply)?.['id'], reply);
  }
}

/** A status of 200 alone proves nothing: the sign-in page of a Wi-Fi has it too. */
function requireId(id: unknown, reply = ''): string {
  if (!(Number(id) > 0)) throw new RequestFailure('notAnAnswer', 200, 'The reply names no bid', reply);
  return String(id);
}
