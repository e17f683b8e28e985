/** What a proposal is made of. `html.ts` writes it for the screen, `pdf.ts` for an e-mail. */
export type Block =
  | { kind: 'title' | 'heading' | 'subheading' | 'text' | 'note'; text: string }
  | { kind: 'list'; items: string[] }
  | { kind: 'facts'; rows: Fact[] }
  | Grid
  | { kind: 'space'; size: SpaceSize }
  | { kind: 'line'; labels: string[] }
  | { kind: 'picture'; file: string; text: string };

export type SpaceSize = 'single' | 'double' | 'triple' | 'top';

export type Fact = [label: string, value: string];

export interface Grid {
  kind: 'grid';
  columns: Column[];
  rows: string[][];
  total?: string[];
}

export interface Column {
  name: string;
  /** In per cent. */
  width: number;
  isNumber?: boolean;
}

const ofText =
  (kind: 'title' | 'heading' | 'subheading' | 'text' | 'note') =>
  (text: string): Block => ({ kind, text });

export const title = ofText('title');
export const heading = ofText('heading');
export const subheading = ofText('subheading');
export const text = ofText('text');
export const note = ofText('note');
export const list = (...items: string[]): Block => ({ kind: 'list', items });
export const space = (size: SpaceSize): Block => ({ kind: 'space', size });

/** Leaves out what has no value. */
export const facts = (...rows: [label: string, value: unknown][]): Block => ({
  kind: 'facts',
  rows: rows.flatMap(([label, value]) => (value ? [[label, String(value)] satisfies Fact] : [])),
});

export const grid = (columns: Column[], rows: string[][], total?: string[]): Block => ({
  kind: 'grid',
  columns,
  rows,
  total,
});

/** Lines to write on, each with what belongs there. */
export const line = (...labels: string[]): Block => ({ kind: 'line', labels });

/** A page that is one picture. The text is for those who can't see it. */
export const picture = (file: string, label: string): Block => ({ kind: 'picture', file, text: label });
