/*
 * Lists the wordings offered for a maid service bid, which `MaidWorksheet` hands to the wording
 * setup in this order whenever it reads its lines.
 */
import type { WordingOption } from '../Decision/wordingText';

export const maidWordings: readonly WordingOption[] = [
  { text: 'Maid Services as Described in the Attached Work Specifications - Weekly:' },
  { text: 'Maid Services as Described in the Attached Work Specifications - Bi-weekly:' },
  { text: 'Maid Services as Described in the Attached Work Specifications - Monthly:' },
  { text: 'Initial Cleaning:' },
  { text: 'Deep Cleaning as Described in the Attached Work Specifications:' },
  { text: 'Annual Cleaning as Described in the Attached Work Specifications:' },
];
