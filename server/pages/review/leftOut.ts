/*
 * Empties the parts of a review that its sender didn't choose, before it is stored for the link.
 * Each part keeps its key with null or an empty list, so readers find the same shape.
 */
import type { Fields, Row } from '../../store/table.ts';
import type { ReviewRecord } from './reviewRecord.ts';

type Areas = Record<string, { inspects: { items: Row[] }[] }>;

/** The bits of `notesAndImg`. */
const [photos, notes, signatures] = [1, 2, 4];

/** Whoever has the link could read the whole record, so what its sender chose not to show isn't in it. */
export function withoutLeftOut(record: ReviewRecord, options: Fields): ReviewRecord {
  // Accepts 1 and '1' alike; a missing option becomes NaN, which isn't above 0.
  const isChosen = (option: string) => Number(options[option]) > 0;
  // Without the report no bit counts. With it, 5 is 1 + 4: photos and signatures stay, notes go.
  const report = isChosen('linkToInsp') ? Number(options['notesAndImg']) : 0;
  const areas = record.completedPDFData as Areas;
  return {
    ...record,
    ...(!isChosen('performanceToGoal') && { performanceData: null }),
    ...(!isChosen('bestAreas') && { bestAreasData: [], targetedAreasData: [] }),
    ...(!isChosen('bestItems') && { bestItemsData: [], targetedItemsData: [], donutRatingsData: [] }),
    ...(!isChosen('scoreHistory') && { scoreHistoryData: [] }),
    completedPDFData: !isChosen('linkToInsp') ? [] : report & notes ? areas : withoutNotes(areas),
    inspectImages: report & photos ? record.inspectImages : [],
    signatureData: report & signatures ? record.signatureData : null,
  };
}

const withoutNotes = (areas: Areas) =>
  Object.fromEntries(
    Object.entries(areas).map(([id, area]) => {
      // Copies each level that changes, so the record passed in keeps its notes.
      const inspects = area.inspects.map((inspect) => ({
        ...inspect,
        items: inspect.items.map((item) => ({ ...item, comment: null, commentLang: null, commentEn: null })),
      }));
      return [id, { ...area, inspects }];
    }),
  );
