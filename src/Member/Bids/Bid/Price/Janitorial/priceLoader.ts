/*
 * Collects the records behind a janitorial price and turns them into the inputs of its
 * calculation. Reading goes in stages: pending count saves first, then the reads that need only
 * the report's id, then those that need the bid's record or frequency. The building figures are
 * calculated last, from the replies. On the mobile app, a second method takes a finished result
 * and repeats the reads that differ between single-visit and recurring bids.
 */
import { inject, Injectable } from '@angular/core';
import { CurrencyService } from '@/common/Account/Preferences/currencyService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { BrowserService } from '@/common/Utils/browserService';
import { sameText } from '@/common/Utils/sameText';
import { UserAreaBuildingService } from '@/domain/Bids/Areas/userAreaBuildingService';
import { BidRecords } from '@/domain/Bids/bidRecords';
import { BidService } from '@/domain/Bids/bidService';
import { JanitorialProposals } from '@/domain/Bids/Proposals/janitorialProposals';
import { toLoadedBid, type LoadedBid } from '@/domain/Bids/Records/loadedBid';
import type { Fields } from '@/domain/Bids/Records/wire';
import { firstRow, isEmptyReply, rowsOf } from '@/domain/Bids/replies';
import {
  BuildingFrequencyService,
  isSameFrequency,
  oneTimeFrequency,
} from '@/domain/Bids/Trades/buildingFrequencyService';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { CountSaves } from '../../Measuring/countSaves';
import { calculateBuildingFigures, calculateTotalSqft, type BuildingHoursSummary } from './buildingFigures';
import { JanitorialAdjustmentsService } from './janitorialAdjustmentsService';
import type { JanitorialAdjustments, JanitorialPriceInputs } from './monthlyPrice';
import { numberOf } from './numbers';
import { ProposalPrintService } from './proposalPrintService';

/**
 * The result of one read, which also carries enough of the bid to repeat the reads for the other
 * kind.
 */
export interface LoadedPrice {
  inputs: JanitorialPriceInputs;
  /** Names the rows of the price. */
  bid: Pick<LoadedBid, 'id' | 'userAccessId' | 'frequencyid'>;
  /** For a single visit, so that nothing is "per month". */
  isOneTime: boolean;
  currencySymbol: string;
}

/** Gathers all that a janitorial price depends on. */
@Injectable({ providedIn: 'root' })
export class PriceLoader {
  private readonly countSaves = inject(CountSaves);
  private readonly bids = inject(BidService);
  private readonly records = inject(BidRecords);
  private readonly areas = inject(UserAreaBuildingService);
  private readonly frequencies = inject(BuildingFrequencyService);
  private readonly proposals = inject(JanitorialProposals);
  private readonly adjustments = inject(JanitorialAdjustmentsService);
  private readonly hours = inject(ProposalPrintService);
  private readonly currencies = inject(CurrencyService);
  private readonly user = inject(SignedInUser);
  private readonly browser = inject(BrowserService);

  /**
   * Rejects as soon as one of its reads does, so a caller gets a complete price or none.
   */
  async read(reportId: string): Promise<LoadedPrice> {
    // The hours depend on the number of items.
    await this.countSaves.settled();
    // These don't depend on each other and run at once. The names follow the order of the calls,
    // so a new read needs its place in both lists. The last call has no name because its result
    // isn't used, but it is still awaited: the proposals are read only after the row has been
    // prepared.
    const [record, hoursRecord, prodRate, areas, dayPorter, frequencies, currency, useFinalPrice] =
      await Promise.all([
        this.records.read(moduleLookupConst.janitorial, reportId),
        this.bids.getBidDataForPrice({ reportId }),
        this.bids.getBuildingProdRateByReportId({ reportid: reportId }),
        this.areas.getAreasForReport({ reportId }),
        this.areas.getDayPorter({ reportId }),
        this.frequencies.getOffered(),
        this.currencies.getCurrency({ user_id: this.user.userId }),
        this.proposals.namesPrice(reportId),
        this.proposals.prepareRow(reportId),
      ]);
    // The stored frequency decides whether this is a single visit, and through that which
    // adjustments are read below.
    const { userAccessId, frequencyid, dayPorterHrs } = toLoadedBid(moduleLookupConst.janitorial, record);
    const bid = { id: reportId, userAccessId, frequencyid };
    const isOneTime = isSameFrequency(frequencyid, oneTimeFrequency.id);

    // Has to wait for the first batch: the hours are asked for with the bid's record, the
    // adjustments by the kind of bid, and the proposals by its frequency.
    const [hoursSummary, adjustments, proposals] = await Promise.all([
      this.readHours(firstRow(hoursRecord)),
      this.readAdjustments(isOneTime),
      this.proposals.readSet(bid),
    ]);
    // Translates a frequency's id into its number of visits, for the building and the day porter
    // alike. With an id that isn't among the offered ones, no row is found and numberOf gets
    // undefined.
    const visitsOf = (id: string | null | undefined) =>
      numberOf(rowsOf(frequencies).find(({ bfrequencyid }) => isSameFrequency(bfrequencyid, id))?.bfrequency);
    // The production rate counts only as present or not. A day porter's figures come from two
    // places: the hours per visit from the bid, the visits per week from the porter's own
    // frequency, which may differ from the building's.
    const building = calculateBuildingFigures({
      totalSqft: calculateTotalSqft(rowsOf(areas)),
      prodRate: !isEmptyReply(prodRate),
      buildingFrequency: visitsOf(frequencyid),
      hoursSummary,
      dayPorter:
        !dayPorter || isEmptyReply(dayPorter)
          ? undefined
          : { hoursPerVisit: numberOf(dayPorterHrs), visitsPerWeek: visitsOf(dayPorter.frequencyid) },
    });
    const inputs = { building, adjustments, proposals, useFinalPrice };
    return { inputs, bid, isOneTime, currencySymbol: currency.xml1 };
  }

  /** Without a signal, a bid may become one for a single visit, or no longer be one. Never fails. */
  async fetchOtherKind({ bid, isOneTime }: LoadedPrice): Promise<void> {
    // Elsewhere this ends before a request is made.
    if (!this.browser.isMobileApp()) return;
    const frequencyid = isOneTime ? '' : oneTimeFrequency.id;
    // The results are dropped, as only the requests matter here. Waiting for both to settle keeps
    // a failed one from rejecting or from cutting the other short.
    await Promise.allSettled([
      this.readAdjustments(!isOneTime),
      this.proposals.readSet({ ...bid, frequencyid }),
    ]);
  }

  /** Its cached answer is found by this very record, so offline changes must not be in it. */
  private async readHours(record: Fields | undefined): Promise<BuildingHoursSummary | undefined> {
    // Without a record the request still goes out, with an empty object as its data.
    const reportData = JSON.stringify(record ?? {});
    return firstRow(await this.hours.buildingHoursSummaryByReport({ reportData, recacheMeta: true }));
  }

  /**
   * The result is in percentage points, which the recommendation and the worksheet add to their
   * calculated percentages: 2 turns 50 percent into 52. The request is made even for a user whose
   * adjustments don't apply; both values are then 0.
   */
  private async readAdjustments(isOneTime: boolean): Promise<JanitorialAdjustments> {
    const stored = await this.adjustments.getOneTime({ isOneTime: isOneTime ? '1' : '0' });
    const applies = sameText(this.user.record.applyAdjustments, 1);
    const points = (value: unknown) => (applies ? numberOf(value) : 0);
    return { overhead: points(stored?.overhead), profit: points(stored?.profit) };
  }
}
