import type { Step } from './steps.ts';

export interface Row {
  /** Area and screen. It chooses the row on the command line, and names its screenshot. */
  name: string;
  state: string;
  /** Who is signed in; nobody unless given. */
  user?: string;
  /** A text that is there once the screen has its data. */
  shows: string;
  /** The way there, when the state's URL isn't enough. They must not change the demo records: rows share them. */
  steps?: Step[];
}
