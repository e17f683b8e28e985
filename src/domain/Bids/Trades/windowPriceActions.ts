/*
 * Builds the saves of a window bid's price, each filled up with rows that are read live when its
 * body is made. Floors get their counts from the pane lines. The rows for floors and gutters get
 * the id of the price row through `linkToPrice`, and so depend on the price being saved first. The
 * price itself starts from the bid's own row, or from the user's standards. In the callbacks
 * `rest` holds what was shown and asked at the time of the save, and each has a way to do without
 * it.
 */
import { inject } from '@angular/core';
import { RequestFailure } from '@/common/Requests/requestFailure';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { sameText } from '@/common/Utils/sameText';
import type { Proposal } from '../Proposals/proposal';
import { UserProposalService } from '../Proposals/userProposalService';
import type { Bid } from '../Records/bid';
import type { GutterLine, ProposalFloor, WindowPrice } from '../Records/priceRows';
import type { PaneLine, WindowFloor } from '../Records/windowRows';
import { firstRow, rowsOf } from '../replies';
import { readyToEmpty, withCounts, withLines } from '../Worksheets/floorCounts';
import { gutterKey, newGutter, newProposalFloor, proposalFloorKey } from '../Worksheets/newWindowRows';
import { choicesIn } from '../Worksheets/windowChoices';
import { WorksheetService, type OfReport } from './worksheetService';

const priceTable = { db: 'Window', table: 'Report_Proposal' };

/** A price takes its counts from the panes, and so comes after them. */
const paneActions = (['savePaneCount', 'saveCount', 'delete'] as const).map(
  (action) => `/Window/Report_Floor_Servicetype/${action}` as const,
);

/**
 * Rows for floors and gutters don't tell whose price they belong to, so their saves carry the
 * owner beside the body, as what was asked.
 */
interface PriceOwner {
  userAccess_id: string;
}

/** The price of a window bid: its choices, and rows for its floors, cleaning types and gutters. */
export abstract class WindowPriceActions extends WorksheetService {
  private readonly proposals = inject(UserProposalService);

  readonly getReportById = this.read<{ id: string }, Bid[]>('getReportById');

  // Floors, whose counts come from their panes until a price is saved
  readonly getFloors = this.read<{ reportId: string }, WindowFloor[]>('/Window/Report_Floor/getFloors');
  readonly getFloorServiceTypesForBid = this.read<{ reportId: string }, PaneLine[]>(
    '/Window/Report_Floor_Servicetype/getFloorServiceTypesForBid',
  );
  readonly updateFloors = this.writeWhole<OfReport & { floors: readonly WindowFloor[] }>(
    '/Window/Report_Floor/updateFloors',
    ['report_id', 'floors.id', ...paneActions],
    async ({ report_id: reportId = '', floors: changed = [] }, options, rest) => {
      // Neither read needs the other's result, so they run together. If one rejects, no body is
      // made.
      const [floors, lines] = await Promise.all([
        this.getFloors.liveOnly({ reportId }, options),
        this.getFloorServiceTypesForBid.liveOnly({ reportId }, options),
      ]);
      const counted = withLines(rowsOf(floors), rowsOf(lines));
      // Only a price stores counts: those of a floor that was counted just now could already be old again.
      if (rest?.shown.floors) return { floors: counted.map(withCounts) };
      // Each stored floor is paired with its changed one by id; `readyToEmpty` gets undefined for
      // a floor that this save doesn't touch.
      return {
        floors: counted.map((floor) =>
          readyToEmpty(
            floor,
            changed.find(({ id }) => id === floor.id),
          ),
        ),
      };
    },
  );

  readonly getProposalFloors = this.read<{ bidId: string }, ProposalFloor[]>(
    '/Window/Report_Proposal_Floor/getProposalFloors',
  );
  readonly updateProposalFloors = this.writeWhole<
    OfReport & { floors: readonly ProposalFloor[] },
    PriceOwner
  >(
    '/Window/Report_Proposal_Floor/updateProposalFloors',
    ['report_id', 'floors.id', 'floors.floor', 'floors.cleaningtype_id'],
    async ({ report_id = '', floors = [] }, options, rest) => {
      const stored = rowsOf(await this.getProposalFloors.liveOnly({ bidId: report_id }, options));
      // Without `rest` only the changed rows are known. The defaults fill their gaps, and the
      // row's own values win because they are spread last.
      const shown =
        rest?.shown.floors ?? floors.map((row) => ({ ...newProposalFloor, ...row }) as ProposalFloor);
      // An owner in `asked` goes along here. Without `rest` the spread adds nothing, and
      // `linkToPrice` turns to the signed-in user.
      const link = await this.linkToPrice(stored, { report_id, ...rest?.asked }, options);
      // The link is spread last, so the id of the current price replaces an older one in stored
      // and new rows alike. An empty link leaves each row's own id as it is.
      return { floors: withNew(stored, shown, proposalFloorKey).map((row) => ({ ...row, ...link })) };
    },
  );

  readonly getGutterInfo = this.read<{ reportId: string }, GutterLine[]>(
    '/Window/Report_Proposal_Gutter/getGutterInfo',
  );
  readonly updateGutterInfo = this.writeWhole<OfReport & { gutters: readonly GutterLine[] }, PriceOwner>(
    '/Window/Report_Proposal_Gutter/updateGutterInfo',
    ['report_id', 'gutters.id', 'gutters.floor'],
    async ({ report_id = '', gutters = [] }, options, rest) => {
      const stored = rowsOf(await this.getGutterInfo.liveOnly({ reportId: report_id }, options));
      // New gutters also need the bid's id, which the defaults can't know.
      const shown =
        rest?.shown.gutters ?? gutters.map((row) => ({ ...newGutter, report_id, ...row }) as GutterLine);
      const link = await this.linkToPrice(stored, { report_id, ...rest?.asked }, options);
      return { gutters: withNew(stored, shown, gutterKey).map((row) => ({ ...row, ...link })) };
    },
  );

  readonly updateProposalForPrice = this.writeWhole<OfReport & PriceOwner & { data: WindowPrice }>(
    '/Window/Report_Proposal/updateProposalForPrice',
    ['report_id', 'userAccess_id', 'data.id', 'data.report_id', 'data.userAccess_id'],
    async ({ report_id = '', userAccess_id = '' }, options, rest) => {
      const own = await this.readPrice({ report_id, userAccess_id }, options);
      // Standards stand in for a price only when there is no `rest`. With it, a bid without a
      // price of its own gets nothing added to what the save holds.
      const row = own ?? (rest ? undefined : await this.readStandards(report_id, userAccess_id, options));
      if (!row) return {};
      // The wage is split off because it may only travel when it is a number other than zero:
      // '18.5' goes along, while 0, '' and undefined are left out. An id is added only for the
      // bid's own price, so that a row of standards isn't taken for it.
      const { wages, ...choices } = choicesIn(row, row['wages'] ?? 0);
      // A wage that is missing comes from what was shown.
      return { data: { ...(own && { id: String(own['id']) }), ...(Number(wages) && { wages }), ...choices } };
    },
  );

  private async readPrice(row: OfReport & PriceOwner, options: LiveOptions): Promise<Proposal | undefined> {
    return firstRow(await this.proposals.getProposalForReport.liveOnly({ ...priceTable, ...row }, options));
  }

  private async readStandards(id: string, userAccess_id: string, options: LiveOptions) {
    const bid = firstRow(await this.getReportById.liveOnly({ id }, options));
    // The standards are asked for with 1 or 0, not with true or false.
    const isCommercial = Number(sameText(bid?.isCommercial, 1));
    return this.proposals.readStandards({ ...priceTable, userAccess_id }, options, { isCommercial });
  }

  /** Floors and gutters name the row of the price's choices, which a first price makes. They wait until it is there. */
  private async linkToPrice(
    stored: readonly { userProposal_id?: string }[],
    { report_id, userAccess_id }: OfReport & Partial<PriceOwner>,
    options: LiveOptions,
  ): Promise<{ userProposal_id?: string }> {
    // The signed-in user is good enough for looking up the price, but the check below still tests
    // the owner that was named.
    const owner = userAccess_id ?? this.user.userAccessId;
    const price = await this.readPrice({ report_id, userAccess_id: owner }, options);
    // Not found for the new owner of a bid, though its rows name it, nor for what earlier versions have queued without one.
    const isPriced = stored.some(({ userProposal_id }) => Number(userProposal_id));
    // With owner '7', no price and stored rows whose `userProposal_id` is '0' or missing, the save
    // is held back. One stored row with '31' is enough to let it through, and so is a save that
    // names no owner; both then get an empty link.
    if (!price && !isPriced && userAccess_id)
      throw new RequestFailure('heldBack', 0, 'The price has to be saved first');
    return price ? { userProposal_id: String(price['id']) } : {};
  }
}

/** With the new rows that nobody has stored meanwhile. */
function withNew<Row extends { id?: string }>(
  stored: Row[],
  shown: readonly Row[],
  keyOf: (row: Row) => string,
) {
  const known = new Set(stored.map(keyOf));
  // A shown row with an id is not added, even if `stored` lacks it, so a row that is gone from the
  // server isn't made again. One without an id is added unless a stored row has its key.
  return [...stored, ...shown.filter((row) => !row.id && !known.has(keyOf(row)))];
}
