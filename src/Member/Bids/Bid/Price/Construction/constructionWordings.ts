/*
 * Holds the texts that a construction bid can offer as its wording, built once from shared phrases
 * so that options differ only in the work they name. ConstructionWorksheet hands the list to its
 * wordings as it reads the lines. A heading stands only on the first option of a group, so the
 * order of the list keeps the others with it.
 */
import type { WordingOption } from '../Decision/wordingText';

const complete = 'Complete Post-Construction Cleaning of facility including';
const specified = 'as described in attached Work Specifications';
/**
 * The place is put in the middle of the sentence, so it has to read on from "washed", as "inside
 * and out" does.
 */
const windows = (where: string) =>
  `Exterior windows will be washed ${where}, and scraped if necessary, to remove labels, stickers, paint, glue and drywall material as possible`;
/**
 * Only for the two floor services that end with a new finish; Scrub/Rinse has an ending of its
 * own.
 */
const untilDry = 'wet vacuumed, rinsed and/or neutralized and allowed to dry before finish is applied';

export const constructionWordings: readonly WordingOption[] = [
  { text: `${complete} Initial/Rough, Main/Detail and Touch-Up/Re-Clean ${specified}` },
  { text: `${complete} Initial/Rough and Main/Detail ${specified}` },
  { text: `${complete} Main/Detail and Touch Up/Re-clean ${specified}` },
  { text: `Initial/Rough Post-Construction Cleaning Service ${specified}` },
  { text: `Main/Detail Post-Construction Cleaning Services ${specified}` },
  { text: `Touch-up/Re-clean Post-Construction Cleaning Services ${specified}` },
  {
    heading: 'Additional Services',
    text: 'Additional Touch-up/Re-Cleaning, or work beyond that "signed off" as complete, is available on request and will be billed separately',
  },
  { heading: 'Windows', text: windows('inside and out') },
  { text: windows('inside only') },
  { text: windows('outside only') },
  {
    heading: 'Floors',
    text: `Scrub/Recoat Floor - surface will be thoroughly cleaned using floor machine and appropriately diluted cleaning solution, ${untilDry}`,
  },
  {
    text: `Strip/Refinish Floor - surface will be stripped using floor machine and appropriately diluted stripper solution, ${untilDry}`,
  },
  {
    text: 'Scrub/Rinse Floor - surface will be dust mopped or swept to remove dirt and debris, then scrubbed using floor machine and appropriately diluted cleaning solution, then allowed to dry',
  },
];
