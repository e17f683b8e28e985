/*
 * Lists the sentences offered as wording options on a window bid, from the cleaning of the glass
 * to extra work. The window worksheet puts the list into its wording setup each time it reads the
 * bid.
 */
import type { WordingOption } from '../Decision/wordingText';

/**
 * The entry on screens is the one with a heading; the others have just a text.
 */
export const windowWordings: readonly WordingOption[] = [
  { text: 'Windows will be Professionally Cleaned In & Out' },
  { text: 'Windows will be Professionally Cleaned Out Only' },
  { text: 'Windows will be Professionally Cleaned In Only' },
  { text: 'Sliding Glass Door Windows will be Professionally Cleaned' },
  { text: 'French Pane Windows will be Professionally Cleaned' },
  {
    text: 'Screens will be removed, dry brushed, washed and scrubbed clean, then rinsed and returned properly in place after drying',
    heading: 'Additional Services',
  },
  { text: 'Grids will be removed, washed and wiped clean, then returned properly in place after drying' },
  { text: 'Hard water mineral deposits will be removed from windows as possible' },
  { text: 'Gutters and downspouts will be cleared of debris and leaves' },
];
