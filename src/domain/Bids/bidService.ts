/*
 * Gathers the requests about bids as callable fields, built by the inherited `read`, `readBy`,
 * `write` and `writeWhole`. A caller passes one request object; its members fill the path by name,
 * URL-encoded, and the rest travels in the body. Writes also name the members by which the changed
 * record is known, or use `adds` or `anyRecord` where no member does that. The two `writeWhole`
 * fields first read the stored settings through `getProposalSettingsByReportId`, so that a partial
 * change goes out as a complete one.
 */
import { Injectable } from '@angular/core';
import { ServerActions } from '@/common/Requests/serverActions';
import { adds, anyRecord } from '@/common/Requests/subject';
import type { AttachmentRow, RecipientRow } from '@/domain/Email/sentEmail/sentEmail';
import { api } from '@/wiring/settings';
import { moduleLookupConst, tradeOfTable } from '@/wiring/tradeTable';
import { storedOptions, type ProposalPrintOptions } from './Proposals/printOptions';
import { readProposal, toSave } from './Proposals/tradeProposal';
import type { Bid } from './Records/bid';
import type {
  BidForTemplate,
  BuildingType,
  CustomerBid,
  ListedBid,
  ListedCustomerBid,
} from './Records/bidRows';
import type { MobileBid } from './Records/loadedBid';
import type { CopySource, OfferedDisinfecting, OfferedWorktype } from './Records/newBidRows';
import type { Fields, InTable, Numeric } from './Records/wire';
import { rowsOf } from './replies';

type InDb<Body = object> = { db: string } & Body;
/**
 * For paths with a `:model` part. The member has to bear the name used in the path: `{ db: 'Maid',
 * model: 'Report' }` becomes `/Maid/Report/...`.
 */
type InModel<Body> = { db: string; model: string } & Body;
interface OfBid {
  reportId: string;
}
interface BidsOfCustomer {
  userAccessId: string;
  customerId: string;
  moduleName: string;
}
interface Assignment extends OfBid {
  userAccessId: string;
}

/** The actions on the bids of all trades. Most take their database and table from the trade table. */
@Injectable({ providedIn: 'root' })
export class BidService extends ServerActions {
  /**
   * These go into the query string as well as the body, unless the path has already used them:
   * e-mail 4 of Maid is asked for as `getEmailEntry?id=4` with `{ id: '4' }` in the body, and
   * without `db` or `table` in the query.
   */
  protected override readonly repeatedInQuery = ['db', 'table', 'id'];

  /** Only the name and notes of a janitorial bid. A trade's whole record is `TradeBids.prepareBidData`. */
  readonly createFrom = ({ reportid, reportname, notes }: Bid): Bid =>
    this.createManualFrom({ reportid, reportname, notes });
  /** A deep copy as it would travel, with no whitelist. */
  readonly createManualFrom = (bid: Bid) => JSON.parse(JSON.stringify(bid)) as Bid;

  // One bid
  readonly get = this.readBy<InTable<{ id: string }>, Bid>(({ db, table, id }) => ({
    method: 'GET',
    url: [api, ...[db, table, id].map(encodeURIComponent)].join('/'),
  }));
  /**
   * A path part in braces leaves the body once it is filled in, while one after a colon stays
   * there too. `viewList` for Tile's Frequency sends just `{ sortParam: 'id' }`, but
   * `getAssignedUser` sends `db` and `model` along with `bidId`. Swapping one style for the other
   * therefore changes what the server receives. `BidRecords` binds `db` and `table` beforehand and
   * asks with `reportId` alone.
   */
  readonly getReportDataForMobile = this.read<InTable<OfBid>, MobileBid>(
    '/{db}/{table}/getReportDataForMobile',
  );
  /**
   * The action is itself part of the request, so this one field reaches differently named actions,
   * and the reply's type is left open.
   */
  readonly getMeasurementData = this.read<InModel<{ action: string } & Fields>, unknown>(
    '/:db/:model/:action',
  );
  readonly hasMeasurementsOrDayPorter = this.read<OfBid, Numeric>(
    '/Janitorial/Report/hasMeasurementsOrDayPorter',
  );
  /**
   * Asks either by bid or by building type. Construction's bid 5, for instance, sends `reportid:
   * '5'` with the table `BuildingType`.
   */
  readonly isResidential = this.read<InTable<{ reportid: string } | { buildingtypeid: string }>, Numeric>(
    '/:db/:table/isResidential',
  );
  /** Empty when the bid is not the user's. */
  readonly getBidForTemplateCreate = this.read<InDb<{ bidId: string; userId: string }>, BidForTemplate | ''>(
    '/{db}/Report/getBidForTemplateCreate',
  );
  /**
   * The path is fixed to `Report`, so this doesn't serve disinfecting bids, which are kept in
   * `DisinfectBid` and deleted by an action of their own.
   */
  readonly deleteBid = this.write<InDb<OfBid>>('/:db/Report/delete', ['reportId']);

  // Lists of bids
  readonly getBids_byUserAccessId = this.read<InTable<{ userAccess_id: string }>, ListedBid[]>(
    '/{db}/{table}/getBids_byUserAccessId',
  );
  /**
   * Names the user `userAccessId`, where the list above says `userAccess_id`. `UserBids` picks
   * between the two and takes the member's name from the trade's `ownerField`.
   */
  readonly getDisinfectBidsByUserAccessId = this.read<{ userAccessId: string }, ListedBid[]>(
    '/Janitorial/DisinfectBid/getBidsByUserAccessId',
  );
  /**
   * Its rows may spell the bid's name in two ways. Callers use the method below, which evens that
   * out.
   */
  private readonly listCustomerBids = this.read<BidsOfCustomer, ListedCustomerBid[]>(
    '/Janitorial/Report/getBidsForCustomerByAccessAndModule',
  );
  /**
   * Gives the bids of the one trade in `moduleName`. A reply without rows becomes an empty list,
   * and the rows are copied, so the reply itself stays unchanged.
   */
  async getBidsForCustomerByAccessAndModule(request: BidsOfCustomer): Promise<CustomerBid[]> {
    const bids = rowsOf(await this.listCustomerBids(request));
    // `reportname` wins when both spellings are present, and `??` lets an empty name stand. With
    // neither, the name is an empty string.
    return bids.map((bid) => ({ ...bid, reportName: bid.reportname ?? bid.reportName ?? '' }));
  }
  readonly getBidsForCopy = this.read<InDb<{ userAccess_id: string; linkId?: string | null }>, CopySource[]>(
    '/:db/Report/getBidsForCopy',
  );
  readonly getExportableBids = this.read<
    InTable<{ userAccess_id: string; exportToModule: string }>,
    { id: string; name: string }[]
  >('/:db/:table/getExportableBids');

  // Names
  readonly getAllBidsForUser = this.read<InModel<{ user_id: string }>, { reportname: string }[]>(
    '/:db/:model/getAllBidsForUser',
  );
  /** A row means that the name is taken. */
  readonly getReportByName = this.read<InModel<{ name: string; user_id: string }>, Fields[]>(
    '/:db/:model/getReportByName_user',
  );
  /** Counts the account's other bids of that name. */
  readonly checkBidNameEdit = this.read<InTable<{ name: string; reportid: string; userId: string }>, Numeric>(
    '/:db/:table/checkBidNameEdit',
  );

  // Assignment
  readonly getAssignedUser = this.read<InModel<{ bidId: string }>, string>('/:db/:model/getAssignedUser');
  /**
   * Reaches the `Report` table only; a disinfecting bid needs the field below, which has its
   * database and table in the path and so takes no `db`.
   */
  readonly changeAssignedUser = this.write<InDb<Assignment>>('/{db}/Report/changeAssignedUser', ['reportId']);
  readonly changeAssignedUser_disinfect = this.write<Assignment>(
    '/Janitorial/DisinfectBid/changeAssignedUser',
    ['reportId'],
  );
  /**
   * The request names no bid, so the record it is known by is the user's, not a bid's.
   */
  readonly updateBidAssignments = this.write<{ parent_userAccessId: string; userAccessId: string }>(
    '/Janitorial/Report/updateBidAssignments',
    ['userAccessId'],
  );

  // Catalogues
  private readonly listTable = this.read<InTable<{ sortParam?: string }>, unknown[]>(
    '/{db}/{table}/viewList',
  );
  /** The rows of any lookup table, so the caller names their type. */
  viewList<Row>(request: InTable<{ sortParam?: string }>): Promise<Row[]> {
    // The cast is unchecked: `Row` is the caller's word for what the table holds, and a wrong type
    // shows up only where the rows are used.
    return this.listTable(request) as Promise<Row[]>;
  }
  /**
   * `db` is the whole request and goes into the path, so the body is sent as `{}`.
   */
  readonly getBuildingTypes = this.read<InDb, Record<'common' | 'special', BuildingType[]>>(
    '/{db}/BuildingType/getBuildingtypeOptions_bySpecial',
  );
  readonly getMovingBuildingTypes = this.read<void, BuildingType[]>(
    '/Moving/BuildingType/getMovingBuildingTypes',
  );
  readonly getBuildingLayoutsByBuildingId = this.read<
    { buildingId: string },
    { id: string; description: string }[]
  >('/Moving/Building_Layout/getBuildingLayouts_byBuildingId');
  readonly getWorktypes_byUserAccessId = this.read<InTable<{ userAccess_id: string }>, OfferedWorktype[]>(
    '/{db}/{table}/getActiveWorktypes_byUser',
  );
  readonly getWorktypesForCreateDisplay = this.read<{ userAccessId: string }, OfferedDisinfecting[]>(
    '/Janitorial/DisinfectWorktypeCustom/getWorktypesForCreateDisplay',
  );

  // Price
  readonly hasPrice = this.read<InTable<{ bidId: string }>, unknown>('/{db}/{table}/hasPrice');
  readonly getAndFindPrice = this.read<{ bidId: string }, { finalprice: Numeric | null; priceUsed: unknown }>(
    '/Janitorial/Users_proposals/getAndFindPrice',
  );
  readonly getBidDataForPrice = this.read<OfBid, Fields[]>('/Janitorial/Report/getBidDataForPrice');
  readonly getBuildingProdRateByReportId = this.read<{ reportid: string }, Numeric>(
    '/Janitorial/Report/getBuildingProdRateByReportId',
  );

  // Proposal
  readonly getProposalSettingsByReportId = this.read<InTable<OfBid>, Bid>(
    '/{db}/{table}/getProposalSettingsByReportId',
  );
  /**
   * A caller may pass just the settings that changed. The function supplies the stored ones in the
   * form in which they are saved, and the caller's members take precedence over them.
   */
  readonly setProposalSettingsByReportId = this.writeWhole<InTable>(
    '/{db}/{table}/setProposalSettingsByReportId',
    ['reportId'],
    async ({ db = '', table = '', reportId }, options) => {
      // The request carries a database and table but no trade, and the trade decides how the
      // settings are read and put back into their saved form.
      const trade = tradeOfTable({ db, table });
      // The stored settings become part of the write, so an outdated copy would put old values
      // back over newer ones.
      const stored = await this.getProposalSettingsByReportId.liveOnly(
        { db, table, reportId: String(reportId) },
        options,
      );
      return toSave(trade, readProposal(trade, stored));
    },
  );
  /**
   * Completes the print options in the same way, with the bid's id one level down in `data`. If
   * bid 5 has `ps_job: 'Y'` stored and the change is `ps_area: 'Y'`, both go out, and
   * `ps_proposal`, which neither holds, goes out as 'N'.
   */
  readonly setReportProposalData = this.writeWhole<{ data: ProposalPrintOptions }>(
    '/Janitorial/Report/setReportProposalData',
    ['data.reportid'],
    async ({ data }, options) => {
      // This path belongs to Janitorial, so the stored settings are read from the janitorial
      // trade's table, whatever else the body holds.
      const { bidDB: db, bidTable: table } = moduleLookupConst.janitorial;
      // Callers have to give `data.reportid`: it is both the key of the write and the id for the
      // read that follows.
      const reportId = data!.reportid!;
      const stored = await this.getProposalSettingsByReportId.liveOnly({ db, table, reportId }, options);
      // Nested in `data` like the body itself, so that the stored options and the changed ones
      // meet at the same level.
      return { data: storedOptions(reportId, stored) };
    },
  );
  /**
   * The page breaks come as one untyped member, so there is no key to name the record by.
   */
  readonly saveJobSpecPageBreaks = this.write<InTable<{ jobSpecs: unknown }>>(
    '/:db/:table/saveJobSpecPageBreaks',
    anyRecord,
  );
  readonly saveWorkSpecPageBreaks = this.write<InTable<{ workSpecs: unknown; taskView?: string }>>(
    '/:db/:table/saveWorkSpecPageBreaks',
    anyRecord,
  );

  // Sent e-mails. `UserEmailLimitsService` counts today's.
  readonly getEmailsByUserAccessId = this.read<
    InTable<{ userAccessId: string; report_id: string }>,
    Fields[]
  >('/{db}/{table}/getEmailsByUserAccessId');
  readonly getEmailEntry = this.read<InTable<{ id: string }>, Fields>('/{db}/{table}/getEmailEntry');
  /**
   * An e-mail's recipients and attachments are not part of its entry; each is read separately by
   * `emailHistoryId`.
   */
  readonly getRecipientsByEmailHistoryId = this.read<InTable<{ emailHistoryId: string }>, RecipientRow[]>(
    '/{db}/{table}/getRecipientsByEmailHistoryId',
  );
  readonly getAttachmentsByEmail_History_Id = this.read<InTable<{ emailHistoryId: string }>, AttachmentRow[]>(
    '/{db}/{table}/getAttachmentsByEmail_History_Id',
  );

  // Offered by the server, though no screen calls them
  readonly getBids_byCustomerAndBuilding = this.read<InTable, unknown>('/:db/:table');
  readonly getBidsWMeasurements_byBuilding = this.read<InTable, unknown>('/:db/:table');
  readonly getMoveLayouts_byReport = this.read<InTable, unknown>('/:db/:table');
  readonly getWorktypesFromReport = this.read<InDb<Fields>, unknown>('/:db/Report/getWorktypesFromReport');
  readonly getBidsWithUnLinked_byUserAccessId = this.read<InTable, unknown>(
    '/{db}/{table}/getBidsWithUnLinked_byUserAccessId',
  );
  readonly getBidDetails = this.read<InTable, unknown>('/{db}/{table}/getBidDetails');
  readonly getBuildingType = this.read<InDb<Fields>, unknown>('/{db}/BuildingType/getBuildingtype');
  readonly getBuildingLayouts = this.read<Fields, unknown>('/Moving/Building_Layout/getBuildingLayouts');
  readonly checkBidName = this.read<Fields, Numeric>('/Tile/Report/checkBidName');
  /**
   * `adds` takes the place of the keys because the rows are new and have no stored record to name.
   */
  readonly bulkAddReportTasks = this.write<Fields>('/Tile/Report_Task/bulkAddReportTasksToReport', adds);
  readonly addAreasToReport = this.write<Fields>('/Tile/Report_Area/addAreasToReport', adds);
  readonly addAllWorktypesToBuilding = this.write<Fields>(
    '/Tile/Report_Building_Worktype/addAllWorktypesToBuilding',
    adds,
  );
  readonly changeAssignedUser_byCustomer = this.write<InDb<Fields>>(
    '/{db}/Report/changeAssignedUser_byCustomer',
    anyRecord,
  );
  readonly changeAssignedUser_byCustomer_disinfect = this.write<Fields>(
    '/Janitorial/DisinfectBid/changeAssignedUser_byCustomer',
    anyRecord,
  );
  readonly updateBidsFromRemovedAccess = this.write<Fields>(
    '/Janitorial/Report/updateBidsFromRemovedAccess',
    anyRecord,
  );
  readonly hasMeasurements = this.read<Fields, unknown>('/Janitorial/Report/hasMeasurements');
  /**
   * Calls the same action as `deleteBid`, but with open members, so it can't name `reportId` as
   * its key.
   */
  readonly deleteSecondaryBid = this.write<InDb<Fields>>('/:db/Report/delete', anyRecord);
  readonly verifyBidAccess = this.read<Fields, unknown>('/Janitorial/Report/verifyBidAccess');
  readonly getReportByID = this.read<Fields, unknown>('/Janitorial/Report/getReportByID');
  readonly getLastThreeBids = this.read<Fields, unknown>('/Janitorial/Report/getLastThreeBids');
  readonly getEmailPrefs_byBid = this.read<InTable, unknown>('/{db}/{table}/getEmailPrefs_byBid');
  /**
   * By bid, by user and global are one action that narrows by zeros: this sets `reportId` to 0,
   * and the global read below sets `userAccess_id` to 0 and then passes through here. The zeros
   * come after the spread, so a caller's own `reportId: 5` is overridden.
   */
  readonly getEmailPrefs_byUser = (request: InTable) => this.getEmailPrefs_byBid({ ...request, reportId: 0 });
  readonly getEmailPrefs_byGlobal = (request: InTable) =>
    this.getEmailPrefs_byUser({ ...request, userAccess_id: 0 });
}
