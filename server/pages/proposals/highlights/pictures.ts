import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** The picture that a URL names "Work_Plan_2125x2770.png". The sizes are of the printed page. */
export function highlightPicture(file: string): Buffer | undefined {
  const name = /^([\w-]+)_2125x2770\.png$/.exec(file)?.[1];
  const path = name && join(import.meta.dirname, `${name}.png`);
  return path && existsSync(path) ? readFileSync(path) : undefined;
}
