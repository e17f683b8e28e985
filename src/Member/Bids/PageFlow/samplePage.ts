import { endOfDiv } from './cutPoint';
import { toPageText } from './toPageText';
import { TagManager } from './tagManager';

/** How the text of a sample is made up. */
export interface SampleForm {
  /** Begins each of its areas. */
  area: string;
  /** The class of the element that holds the areas. */
  section: string;
  /** Ends each row of an area. */
  rowEnd: string;
}

export const sampleTicketForm: SampleForm = {
  area: '<div class="taskListArea">',
  section: 'sampleTicketSection',
  rowEnd: '</tr>',
};

export const sampleInspectionForm: SampleForm = {
  area: '<div class="sectionHeader">',
  section: 'sampleInspectionSection',
  rowEnd: '</li>',
};

/**
 * Shows as much of a sample as fits on one page: whole areas, and of one that doesn't fit its first rows. A smaller
 * area may follow. `show` refuses a text that is too tall. Pauses after each try.
 */
export function* addSample(
  rawData: string,
  form: SampleForm,
  show: (text: string) => boolean,
): Generator<number, void> {
  const text = toPageText(rawData).trim();
  const [head, ...areas] = text.replace(/<\/div>$/, '').split(form.area);
  const page = `${head}</div>`;
  const at = endOfSection(page, form.section);
  const fits = (areas: string) => show(page.slice(0, at) + areas + page.slice(at));
  if (!fits('') || at === undefined) return;

  let shown = '';
  for (const area of areas.map((rest) => form.area + rest)) {
    yield shown.length;
    if (fits(shown + area)) {
      shown += area;
      continue;
    }
    let rows = '';
    for (const row of rowsOf(area, form)) {
      yield shown.length;
      if (!fits(shown + closed(rows + row))) break;
      rows += row;
    }
    shown += closed(rows);
  }
}

/** With end tags for the list or table that the rows stand in, so that the next area stands beside it. */
function closed(rows: string): string {
  const tags = new TagManager();
  tags.record(rows);
  return rows + tags.completeClosingTagString();
}

/** Without the end tags of the area, of which text after the last row is a part. */
function rowsOf(area: string, { rowEnd }: SampleForm): string[] {
  return area
    .split(rowEnd)
    .slice(0, -1)
    .map((row) => row + rowEnd);
}

/** Where the section's content ends. Without a section no areas are shown. */
function endOfSection(text: string, section: string): number | undefined {
  const start = new RegExp(`<div\\b[^>]*class="[^"]*\\b${section}\\b[^"]*"[^>]*>`).exec(text);
  if (!start) return undefined;
  const end = endOfDiv(text, start.index + start[0].length);
  return end < 0 ? text.length : end - '</div>'.length;
}
