import type { Site } from '../site.ts';
import { apiTables, siteTables } from '../tables/index.ts';
import { demoStep } from '../tables/site.ts';
import { demoBids } from './bids.ts';
import { customers, manyCustomers } from './customers.ts';
import { lookUps } from './lookUps.ts';
import { people } from './people.ts';
import { pictures } from './pictures.ts';
import { rights } from './rights.ts';
import { work } from './work.ts';

type Step = (site: Site) => void | Promise<void>;

/** Each runs once for a folder of data, so a step that is added later also reaches the folders of today. */
const steps: Record<string, Step> = { lookUps, people, customers, rights, bids: demoBids, work, pictures };

export async function fillWithDemo(site: Site) {
  const { manyRows } = site;
  const all: Record<string, Step> = { ...steps };
  if (manyRows) all[`${manyRows} customers`] = () => manyCustomers(site, manyRows);
  for (const [name, step] of Object.entries(all)) {
    if (site.own.first(demoStep, { name })) continue;
    site.database.exec('begin');
    await step(site);
    site.own.create(demoStep, { name });
    site.database.exec('commit');
  }
}

export async function restoreDemo(site: Site) {
  for (const { sqlName } of [...apiTables, ...siteTables]) site.database.exec(`delete from ${sqlName}`);
  site.database.exec('delete from sqlite_sequence');
  await fillWithDemo(site);
}
