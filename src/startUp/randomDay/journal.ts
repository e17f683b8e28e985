import type { StandIn } from './standIn';

/** A table of the server, and its column that will hold what was written. */
export type Place = readonly [table: string, column: string];

export type Outcome = 'saved' | 'queued' | 'failed' | 'killed';

/** What was told as failed may have been made all the same, but never twice. */
type Presence = 'there' | 'maybe' | 'gone';

interface Value {
  place: Place;
  id: string;
  /** The last that was confirmed, and what was tried after it. */
  possible: string[];
  /** All of the day. */
  tried: string[];
}

/** What a record showed where the new text went. */
export interface Replaced {
  id: unknown;
  text?: string | null;
}

/** A value that is no text of its own, such as a tick, and where the server has it. */
export interface Choice {
  place: Place;
  id: string;
  value: string;
}

/** Whether the phone has confirmed it. */
export const isSure = (outcome: Outcome) => outcome === 'saved' || outcome === 'queued';

/** An area where nothing is measured but by "Express". `areaId` is that of the catalogue. */
export interface ExpressArea {
  reportId: string;
  areaId: string;
  id: string;
}

/** What the phone has told its users. Every text is written once, so a second one is a doubled change. */
export class Journal {
  /** In the order of the day. */
  readonly story: string[] = [];
  /** How the last count of an area's items ended, after all rooms of that user. */
  readonly counts = new Map<ExpressArea, Outcome>();
  private readonly faults: string[] = [];
  private readonly texts = new Map<string, { place: Place; presence: Presence }>();
  /**
   * By a text, those that took its place. One that was set aside isn't shown any more, and the old one is again. What was
   * there before any text goes by its field.
   */
  private readonly successors = new Map<string, Set<string>>();
  private readonly values = new Map<string, Value>();
  private last = 0;

  newText(userAccessId: string): string {
    return `u${userAccessId}n${++this.last}.`;
  }

  knows(text: string | null): boolean {
    return !!text && this.texts.has(text);
  }

  wrote(text: string, place: Place, outcome: Outcome, replaced?: Replaced): void {
    this.story.push(`  ${text} into ${place.join('.')}: ${outcome}`);
    const shown = textsIn(replaced?.text ?? '');
    const before = replaced && !shown.length ? [`${place.join('.')} of ${String(replaced.id)}`] : shown;
    this.end(before, outcome);
    this.texts.set(text, { place, presence: isSure(outcome) ? 'there' : 'maybe' });
    for (const old of before) this.successors.set(old, new Set([...(this.successors.get(old) ?? []), text]));
  }

  /** All texts that it names, and what took their place. */
  removed(named: string, outcome: Outcome): void {
    this.end(textsIn(named), outcome);
  }

  private end(texts: string[], outcome: Outcome): void {
    const all = new Set(texts);
    for (const text of all) {
      this.successors.get(text)?.forEach((successor) => all.add(successor));
      const note = this.texts.get(text);
      this.story.push(`  ${text} removed: ${outcome}`);
      if (note && isSure(outcome)) note.presence = 'gone';
      else if (note?.presence === 'there') note.presence = 'maybe';
    }
  }

  /** Takes the choice as it was shown before. */
  chose({ place, id, value }: Choice, next: string, outcome: Outcome): void {
    this.story.push(`  ${place.join('.')} of ${id} set to ${next}: ${outcome}`);
    const key = `${place.join()} ${id}`;
    const { possible, tried } = this.values.get(key) ?? { possible: [value], tried: [] };
    this.values.set(key, {
      place,
      id,
      possible: isSure(outcome) ? [next] : [...possible, next],
      tried: [...tried, next],
    });
  }

  /** Its author hears of it, and the next change of the record may take its place. */
  refused(body: string): void {
    for (const text of textsIn(body)) {
      const note = this.texts.get(text);
      if (note?.presence === 'there') note.presence = 'maybe';
    }
  }

  /** Only the author of a text may send it. */
  noteSender(body: string, sender: string): void {
    const strange = textsIn(body).filter((text) => !text.startsWith(`u${sender}n`));
    if (strange.length) this.blame(`${strange.join()} was sent under the name of ${sender}`);
  }

  blame(fault: string): void {
    this.faults.push(fault);
    this.story.push(`  FAULT: ${fault}`);
  }

  /**
   * All that went wrong, and what the server has too much or too little of. An older choice may be the last one where
   * changes `mayComeLate`.
   */
  differences(server: StandIn, mayComeLate: boolean): string[] {
    const texts = [...this.texts].flatMap(([text, { place, presence }]) => {
      const count = server.texts(...place).filter((stored) => stored.includes(text)).length;
      const isRight = presence === 'maybe' ? count <= 1 : count === Number(presence === 'there');
      return isRight ? [] : [`${text} is ${count} times in ${place.join('.')}, but should be ${presence}`];
    });
    const values = [...this.values.values()].flatMap(({ place: [table, column], id, possible, tried }) => {
      const value = server.rows(table).find((row) => row.id === id)?.[column];
      return [...possible, ...(mayComeLate ? tried : [])].includes(String(value))
        ? []
        : [`${table} ${id} has the ${column} ${value}, not ${possible.join(' or ')}`];
    });
    return [...this.faults, ...texts, ...values];
  }
}

const textsIn = (text: string) => [...new Set(text.match(/u\d+n\d+\./g))];
