import { inject, Injectable } from '@angular/core';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { anyRecord } from '@/common/Requests/subject';
import type { Changed } from '@/common/Requests/wholeBody';
import { sameText } from '@/common/Utils/sameText';
import { BidService } from '../bidService';
import { proposalFieldsOf, type Proposal } from './proposal';
import { restOfPrice, type ShownPrice } from './proposalSet';
import { WhitelistResource } from '../Records/whitelistResource';
import type { Fields, InTable, Numeric } from '../Records/wire';
import { firstRow, rowsOf } from '../replies';

/** Disinfecting keeps its wage on the bid, the other trades on their proposal row. */
type NewWage = { wage: Numeric } & (
  { report_id: string; userAccess_id: string; unitsPerMonth?: Numeric } | { id: string; userAccessId: string }
);

/** The proposal records of janitorial bids, and two actions on those of the other trades. */
@Injectable({ providedIn: 'root' })
export class UserProposalService extends WhitelistResource<Proposal> {
  private readonly bids = inject(BidService);

  constructor() {
    super('Janitorial/Users_proposals', proposalFieldsOf('janitorial'));
  }

  protected override readonly repeatedInQuery = ['db', 'table', 'id'];

  /** The first row is the one asked for, if there is one. */
  readonly getProposalForReport = this.read<InTable, Proposal[]>('/:db/:table/getProposal_forReport');
  readonly updateWage = this.writeWhole<InTable<NewWage>>(
    '/:db/:table/updateWage',
    ['report_id', 'id', 'userAccess_id', 'userAccessId'],
    async (changed, options, rest) => {
      const own = await this.readWages(changed, options);
      const { wages, unitsPerMonth } = own ?? (rest ? {} : await this.readStandards(changed, options)) ?? {};
      return { ...(Number(wages) && { wage: wages! }), ...(Number(unitsPerMonth) && { unitsPerMonth }) };
    },
  );

  /** Takes what was typed of a janitorial price. All its figures go; those that colleagues have changed stay. */
  readonly savePrice = this.writeWhole<Proposal, ShownPrice>(
    '/Janitorial/Users_proposals/:id',
    ['id'],
    async (typed, options, rest) => {
      // Any other save of such a row leaves the rest as it is.
      if (!rest?.asked) return {};
      const { isOneTime, ofBid } = rest.asked;
      const readSet = isOneTime ? this.getProposalSetOneTime : this.getProposalSet;
      const rows = rowsOf(await readSet.liveOnly(ofBid, options));
      const now = rows.find(({ id }) => sameText(id, typed['id']));
      // Without the row, nothing tells which of the other figures still hold.
      return now ? restOfPrice(now, typed, rest.asked) : {};
    },
  );

  readonly proposalExistsForBid = this.read<{ reportid: string }, unknown>('proposalExistsForBid');
  /** The rows are read right after it. */
  readonly createProposalForBid = this.live<{ reportId: string }>('createProposalForBid');
  readonly getProposalSet = this.read<{ userAccess_id: string; reportId: string }, Proposal[]>(
    'getProposalSet',
  );
  readonly getProposalSetOneTime = this.read<{ userAccess_id: string; reportId: string }, Proposal[]>(
    'getProposalSetOneTime',
  );
  readonly getUserHours = this.read<
    { reportid: string; userAccess_id: string },
    { id?: string; userhours?: Numeric | null } | null
  >('getUserHours');
  readonly setUserHours = this.write<{ id: string; userhours: number }>('setUserHours', ['id']);
  readonly getCompensation = this.read<{ reportid: string }, { compensation?: string | null } | null>(
    'getCompensation',
  );
  /** Whether the compensation wording holds a price. */
  readonly findPrice = this.read<{ reportid: string }, unknown>('findPrice');
  readonly updatePhoneNumber = this.write<Fields>('updatePhoneNumber', anyRecord);

  /**
   * What a bid's first row starts from: the account's standards, or else the system's. Earlier versions have queued first
   * rows with nothing but what was entered.
   */
  async readStandards(
    { db = '', table = '', userAccess_id }: Changed<InTable>,
    options: LiveOptions,
    kind?: { isCommercial: number },
  ): Promise<Proposal | undefined> {
    const standardOf = async (owner: unknown) =>
      firstRow(
        await this.getProposalForReport.liveOnly(
          { db, table, userAccess_id: owner, report_id: '0', ...kind },
          options,
        ),
      );
    return (await standardOf(userAccess_id)) ?? standardOf('0');
  }

  private async readWages(changed: Changed<InTable>, options: LiveOptions): Promise<Proposal | undefined> {
    const { db = '', table = '', id, report_id, userAccess_id } = changed;
    if (id) return this.bids.get.liveOnly({ db, table, id: String(id) }, options) as Promise<Proposal>;
    return firstRow(
      await this.getProposalForReport.liveOnly({ db, table, report_id, userAccess_id }, options),
    );
  }
}
