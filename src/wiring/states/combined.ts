/*
 * Declares the router states of combined bids: an abstract parent with the proposal and the
 * preview below it, each screen fetched by its own import.
 */
import { blank, screen, type StateTable } from './screen';

/**
 * The parent can't be entered by itself; redirects.ts leads its bare URL to the proposal.
 */
export const combined = {
  'member.combined': screen('/combined', async () => (await import('@/Member/Bids/bids')).BidsController, {
    abstract: true,
  }),
  'member.combined.proposal': screen(
    '/proposal',
    async () => (await import('@/Member/Bids/Combined/Proposal/combinedProposal')).CombinedProposalController,
    { params: blank('newTicketTemplateId', 'newInspectionTemplateId') },
  ),
  'member.combined.preview': screen(
    '/preview',
    async () => (await import('@/Member/Bids/Combined/Preview/combinedPreview')).CombinedPreviewController,
    { params: blank('task', 'module', 'combinedBidId', 'reportId') },
  ),
} satisfies StateTable;
