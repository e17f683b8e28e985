import type { ByTrade } from './tradeKey';

/** How a trade's bid record spells its fields, and how the server is asked about the bid. */
export interface RecordColumns {
  idField: 'id' | 'reportid';
  nameField: 'reportName' | 'reportname' | 'bidName';
  customerField: 'linkId' | 'customerId';
  ownerField: 'userAccess_id' | 'userAccessId';
  buildingTypeField: 'buildingType_id' | 'buildingtypeid' | 'buildingTypeId';
  /** The bid's id in its proposal record. */
  proposalBidField: 'report_id' | 'reportid' | 'bidId';
  /** The bid's table as most actions spell it; `bidTable` differs for janitorial bids. */
  model: 'Report' | 'DisinfectBid';
  /** The action that tells whether anything is measured, and the name of the bid's id in its body. */
  measured: { model: string; action: string; idField: string; reply: 'flag' | 'rows' | 'footage' };
  /** Where the details of the proposal's sections go. */
  sectionsTable: string;
  /** Where the page breaks of the work specifications go. Janitorial bids have job specifications instead. */
  workSpecs?: { table: string; hasTaskView: boolean };
}

const measuredAreas = {
  model: 'ReferencePrint',
  action: 'buildingMeasurementAreaData_byReport',
  idField: 'report_id',
  reply: 'rows',
} as const;

const common: RecordColumns = {
  idField: 'id',
  nameField: 'reportName',
  customerField: 'linkId',
  ownerField: 'userAccess_id',
  buildingTypeField: 'buildingType_id',
  proposalBidField: 'report_id',
  model: 'Report',
  measured: measuredAreas,
  sectionsTable: 'Proposal_Section_Details',
  workSpecs: { table: 'ProposalPrint', hasTaskView: true },
};

export const recordColumns: ByTrade<RecordColumns> = {
  janitorial: {
    ...common,
    idField: 'reportid',
    nameField: 'reportname',
    buildingTypeField: 'buildingtypeid',
    proposalBidField: 'reportid',
    measured: { model: 'Report', action: 'hasMeasurementsOrDayPorter', idField: 'reportId', reply: 'flag' },
    workSpecs: undefined,
  },
  maid: common,
  carpet: common,
  construction: common,
  tile: common,
  window: {
    ...common,
    measured: {
      model: 'Report_Floor',
      action: 'getCounts_forRecord',
      idField: 'record_id',
      reply: 'footage',
    },
    workSpecs: { table: 'ProposalPrint', hasTaskView: false },
  },
  moving: {
    ...common,
    measured: { ...measuredAreas, action: 'layoutMeasurementAreaData_byReport' },
    workSpecs: { table: 'ProposalPrint', hasTaskView: false },
  },
  disinfecting: {
    idField: 'id',
    nameField: 'bidName',
    customerField: 'customerId',
    ownerField: 'userAccessId',
    buildingTypeField: 'buildingTypeId',
    proposalBidField: 'bidId',
    model: 'DisinfectBid',
    measured: { ...measuredAreas, model: 'DisinfectBidProposal' },
    sectionsTable: 'DisinfectProposalSections',
    workSpecs: { table: 'DisinfectBidProposal', hasTaskView: true },
  },
};
