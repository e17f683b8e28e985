/*
 * Holds the fixed wording choices for a tile bid, which `TileWorksheet` hands to its wordings
 * together with the frequencies once the lines have been read.
 */
import type { WordingOption } from '../Decision/wordingText';

export const tileWordings: readonly WordingOption[] = [
  { text: 'Complete Machine Stripping and Refinishing of the Tile' },
  { text: 'Complete Machine Scrubbing and Recoating of the Tile' },
  { text: 'Complete Machine Scrubbing and Rinsing of the Flooring' },
  { text: 'Complete Hi-Speed Buffing of the Tile' },
  { text: 'Complete Tile and Grout Cleaning' },
  { text: 'Complete Tile and Grout Cleaning and Resealing' },
  { text: 'Complete Tile and Grout Cleaning and Resealing (Color Seal)' },
];
