import type { SampleForm } from './samplePage';

/** A text of the proposal, and how it is laid out. A run of pages is a list of these. */
export type PageStep = PourStep | WholeStep | SampleStep | HeaderStep;

/** Spreads a text over as many pages as it needs. */
export interface PourStep extends PourOptions {
  kind: 'pour';
  text: string;
  /** Else it continues on the page where the last text ended. */
  startsPage: boolean;
  /** The class of the page that it starts. */
  startClass?: string;
}

export interface PourOptions {
  /** White space at its end takes no room. */
  ignoresBlankEnd?: boolean;
  /** A continuation page doesn't begin with an empty line. */
  blanksBreaks?: boolean;
  /** What doesn't fit on so many pages isn't shown. */
  limit?: number;
  /** The class of its continuation pages. */
  pageClass?: string;
  /** A part that didn't fit is halved to a multiple of the page's width. */
  halvesByWidth?: boolean;
}

/** A page of its own for one text, however tall. */
export interface WholeStep {
  kind: 'whole';
  text: string;
}

/** A page of its own with as many parts of a sample as fit on it. */
export interface SampleStep {
  kind: 'sample';
  text: string;
  form: SampleForm;
}

/** The line above the pages of a combined proposal's member. */
export interface HeaderStep {
  kind: 'header';
  id: string;
  text: string;
}

export const pour = (text: string, startsPage: boolean, more: Partial<PourStep> = {}): PourStep => ({
  kind: 'pour',
  text,
  startsPage,
  ...more,
});

export const whole = (text: string): WholeStep => ({ kind: 'whole', text });
