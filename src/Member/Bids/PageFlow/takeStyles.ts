import type { PageStep } from './pageStep';

const styleElement = /<style\b[^>]*>([^]*?)<\/style\s*>/gi;

/**
 * Takes the style sheets out of a proposal's texts. They apply to all of its pages, so each page has to be measured
 * with all of them; and a page break could divide a sheet.
 */
export function takeStyles(steps: readonly PageStep[]): { steps: PageStep[]; styles: string } {
  const sheets: string[] = [];
  const rest = steps.map((step) =>
    step.kind === 'header'
      ? step
      : {
          ...step,
          text: step.text.replace(styleElement, (_, sheet: string) => {
            sheets.push(sheet);
            return '';
          }),
        },
  );
  return { steps: rest, styles: sheets.join('\n') };
}
