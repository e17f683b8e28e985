import { blank, frame, placeholder, screen, type StateTable } from './screen';

export const combined = {
  'member.combined': frame('/combined'),
  'member.combined.proposal': screen('/proposal', placeholder, {
    params: blank('newTicketTemplateId', 'newInspectionTemplateId'),
  }),
  'member.combined.preview': screen('/preview', placeholder, {
    params: blank('task', 'module', 'combinedBidId', 'reportId'),
  }),
} satisfies StateTable;
