/*
 * Gives the proposal table of each of seven trades an injectable service of its own. A subclass
 * only names its trade; the shared base looks up the database and table of that trade, and takes
 * the members from `proposalFieldsOf`.
 */
import { Injectable } from '@angular/core';
import { moduleLookupConst, type TradeKey } from '@/wiring/tradeTable';
import { WhitelistResource } from '../Records/whitelistResource';
import { proposalFieldsOf, type Proposal } from './proposal';

/** The proposal table of a trade other than janitorial. The worksheets reach it through `UserProposalService`. */
abstract class ReportProposalService extends WhitelistResource<Proposal> {
  /**
   * Angular can't inject a plain trade key, so each subclass has a constructor without parameters
   * that passes its own.
   */
  protected constructor(trade: TradeKey) {
    const { bidDB, bidProposalTable } = moduleLookupConst[trade];
    // Path and members come from the same key, so a table can't be paired with another trade's
    // members.
    super(`${bidDB}/${bidProposalTable}`, proposalFieldsOf(trade));
  }
}

@Injectable({ providedIn: 'root' })
export class CarpetReportProposalService extends ReportProposalService {
  constructor() {
    super('carpet');
  }
}

@Injectable({ providedIn: 'root' })
export class ConstructionReportProposalService extends ReportProposalService {
  constructor() {
    super('construction');
  }
}

@Injectable({ providedIn: 'root' })
export class DisinfectReportProposalService extends ReportProposalService {
  constructor() {
    super('disinfecting');
  }
}

@Injectable({ providedIn: 'root' })
export class MaidReportProposalService extends ReportProposalService {
  constructor() {
    super('maid');
  }
}

@Injectable({ providedIn: 'root' })
export class MovingReportProposalService extends ReportProposalService {
  constructor() {
    super('moving');
  }
}

@Injectable({ providedIn: 'root' })
export class TileReportProposalService extends ReportProposalService {
  constructor() {
    super('tile');
  }
}

@Injectable({ providedIn: 'root' })
export class WindowReportProposalService extends ReportProposalService {
  constructor() {
    super('window');
  }
}
