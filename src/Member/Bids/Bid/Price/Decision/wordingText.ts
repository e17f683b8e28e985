/** A ready-made paragraph for a proposal. */
export interface WordingOption {
  text: string;
  /** Stands above this option and those after it. */
  heading?: string;
}

export interface ChosenWording {
  text: string;
  /** Only in trades whose paragraphs say how often. */
  frequency?: { id: string; name: string };
}

const oneTimeFrequency = '1';

/** "Complete Cleaning … - Monthly:" */
export function paragraphOf({ text, frequency }: ChosenWording): string {
  return frequency && frequency.id !== oneTimeFrequency ? `${text} - ${frequency.name}:` : text;
}

/** Adds the paragraphs that a line lacks, each after a blank line. The web site stores other line breaks. */
export function withParagraphs(wording: string | null | undefined, added: readonly string[]): string {
  const present = new Set((wording ?? '').split(/\r\n\r\n|\n\n/));
  const missing = added.filter((paragraph) => !present.has(paragraph));
  return [...(wording ? [wording] : []), ...missing].join('\n\n');
}
