import { readdirSync } from 'node:fs';
import type { Row } from './row.ts';

const files = readdirSync(new URL('rows', import.meta.url));
const areas = await Promise.all(files.map((file) => import(`./rows/${file}`) as Promise<{ rows: Row[] }>));

/** The rows of every file in `rows/`. */
export const rows = areas.flatMap((area) => area.rows);
