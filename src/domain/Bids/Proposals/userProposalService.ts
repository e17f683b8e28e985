import { Injectable } from '@angular/core';
import { anyRecord } from '@/common/Requests/subject';
import { proposalFieldsOf, type Proposal } from './proposal';
import { WhitelistResource } from '../Records/whitelistResource';
import type { Fields, InTable, Numeric } from '../Records/wire';

/** Disinfecting keeps its wage on the bid, the other trades on their proposal row. What is left out stays as it is. */
type NewWage = { wage?: Numeric } & (
  { report_id: string; userAccess_id: string; unitsPerMonth?: Numeric } | { id: string; userAccessId: string }
);

/** The proposal records of janitorial bids, and two actions on those of the other trades. */
@Injectable({ providedIn: 'root' })
export class UserProposalService extends WhitelistResource<Proposal> {
  constructor() {
    super('Janitorial/Users_proposals', proposalFieldsOf('janitorial'));
  }

  protected override readonly repeatedInQuery = ['db', 'table', 'id'];

  /** The first row is the one asked for, if there is one. */
  readonly getProposalForReport = this.read<InTable, Proposal[]>('/:db/:table/getProposal_forReport');
  readonly updateWage = this.write<InTable<NewWage>>('/:db/:table/updateWage', [
    'report_id',
    'id',
    'userAccess_id',
    'userAccessId',
  ]);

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
}
