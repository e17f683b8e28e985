import type { WordingOption } from '../Decision/wordingText';

const described = 'as Described in the Attached Work Specifications';

export const maidWordings: readonly WordingOption[] = [
  { text: `Maid Services ${described} - Weekly:` },
  { text: `Maid Services ${described} - Bi-weekly:` },
  { text: `Maid Services ${described} - Monthly:` },
  { text: 'Initial Cleaning:' },
  { text: `Deep Cleaning ${described}:` },
  { text: `Annual Cleaning ${described}:` },
];
