import type { ByTrade } from './tradeKey';

/** A bid's proposal, as the user chooses it in every trade but janitorial. */
export type ProposalSetting = 'proposal' | 'measurement' | 'work' | 'taskView';

/** A choice on a proposal's screens that makes no sense before the bid is measured. */
export type MeasuredChoice = 'measurement' | 'work' | 'job' | 'area' | 'includeTicket' | 'includeInspection';

/** What differs between the trades' proposals. */
export interface ProposalColumns {
  /** The web site's folder for them. */
  folder: string;
  /** The bid's settings: their names in the server's answer and in a save, and how they say yes and no. */
  settings: {
    read: Readonly<Record<ProposalSetting, string>>;
    saved: Readonly<Record<ProposalSetting, string>>;
    flags: 'YN' | '10';
  };
  measurementLabel: string;
  /** Work specifications are for the whole building or by area. */
  hasTaskView: boolean;
  measuredChoices: readonly MeasuredChoice[];
  canCombine: boolean;
  /** Where the headings of the user's own sections go. The names of the others go to `sectionsTable`. */
  headingsTable: string;
  /** The name of the proposal's id in the request that renames a section. */
  sectionLink: 'user_proposal_id' | 'report_proposal_id';
}

const proposals = (navName: string): ProposalColumns => ({
  folder: `/modules/${navName}/proposalReports/`,
  settings: {
    read: { proposal: 'ps_proposal', measurement: 'ps_measurement', work: 'ps_work', taskView: 'taskView' },
    saved: { proposal: 'proposal', measurement: 'measurement', work: 'work', taskView: 'taskView' },
    flags: 'YN',
  },
  measurementLabel: 'Measurement Summary',
  hasTaskView: true,
  measuredChoices: ['measurement'],
  canCombine: true,
  headingsTable: 'Custom_Proposal_Sections_to_Proposal',
  sectionLink: 'report_proposal_id',
});

export const proposalColumns: ByTrade<ProposalColumns> = {
  janitorial: {
    ...proposals('janitorial'),
    hasTaskView: false,
    measuredChoices: ['measurement', 'job', 'area', 'includeTicket', 'includeInspection'],
    sectionLink: 'user_proposal_id',
  },
  maid: proposals('maidService'),
  carpet: proposals('carpet'),
  construction: proposals('constructionCleaning'),
  tile: proposals('tile'),
  window: { ...proposals('window'), measurementLabel: 'Window Details', hasTaskView: false },
  moving: { ...proposals('moving'), hasTaskView: false, measuredChoices: ['measurement', 'work'] },
  disinfecting: {
    ...proposals('disinfect'),
    folder: '/modules/disinfect/proposal/',
    settings: {
      read: {
        proposal: 'useProposal',
        measurement: 'useMeasurement',
        work: 'useWorkSpecs',
        taskView: 'workSpecs',
      },
      // The server does spell this one in two ways.
      saved: {
        proposal: 'proposal',
        measurement: 'measurement',
        work: 'useWorkspecs',
        taskView: 'workSpecs',
      },
      flags: '10',
    },
    canCombine: false,
    headingsTable: 'DisinfectProposalAttachmentsToProposals',
  },
};
