/*
 * Lists the wordings offered for a carpet bid: the four cleaning methods, then the services that
 * come on top, the first of which carries their heading. CarpetWorksheet hands the list to its
 * wordings when it reads the lines.
 */
import type { WordingOption } from '../Decision/wordingText';

export const carpetWordings: readonly WordingOption[] = [
  { text: 'Complete Cleaning of Carpet using Hot Water Extraction method' },
  { text: 'Complete Cleaning of Carpet using Dry Shampoo method' },
  { text: 'Complete Cleaning of Carpet using Bonnet Pad method' },
  { text: 'Complete Cleaning of Carpet using Absorbent Compound method' },
  { text: 'Complete Cleaning of Upholstered Furniture', heading: 'Additional Services' },
  { text: 'Deodorizing will be applied to carpet' },
  { text: 'Fabric protectant will be applied to carpet' },
  { text: 'Deodorizer will be applied to upholstered furniture' },
  { text: 'Fabric protectant will be applied to upholstered furniture' },
];
