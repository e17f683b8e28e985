import { signal } from '@angular/core';

export const longestBidName = 110;
/** Leaves room for " - 99". */
const longestProposal = longestBidName - 5;

interface ProposalOptions {
  /** Drop the name's own number first, so that "Office - 2" leads to "Office - 3". */
  strip?: boolean;
  cut?: boolean;
}

/** The name itself when it is free, else with a number above all that follow it in the existing names. */
export function generateBidName(
  proposed: string,
  existing: readonly string[],
  { strip, cut }: ProposalOptions = {},
): string {
  const whole = strip ? proposed.replace(/ - \d+$/, '') : proposed;
  const name = cut ? whole.slice(0, longestProposal) : whole;
  const highest = existing.reduce((most, other) => Math.max(most, numberTaken(name, other)), 0);
  return highest ? `${name} - ${highest + 1}` : name;
}

function numberTaken(name: string, other: string): number {
  if (other === name) return 1;
  const [, stem, digits] = /^(.*) - (\d+)$/s.exec(other) ?? [];
  return stem?.toLowerCase() === name.toLowerCase() ? Number(digits) : 0;
}

/** A name field that takes proposals until the user types a name of their own. */
export class BidName {
  readonly text = signal('');
  private isUserInput = false;

  type(text: string): void {
    this.text.set(text);
    this.isUserInput = text.trim() !== '';
  }

  /** Empty while the field holds a proposal. */
  typed(): string {
    return this.isUserInput ? this.text() : '';
  }

  propose(name: string): void {
    if (!this.isUserInput) this.text.set(name);
  }
}
