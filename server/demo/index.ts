import { hashPassword } from '../session/passwords.ts';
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

type Step = (site: Site, passwordHash: string) => void;

/** Each runs once for a folder of data, so a step that is added later also reaches the folders of today. */
const steps: Record<string, Step> = { lookUps, people, customers, rights, bids: demoBids, work, pictures };

export async function fillWithDemo(site: Site) {
  const { manyRows } = site;
  const all: Record<string, Step> = { ...steps };
  if (manyRows) all[`${manyRows} customers`] = () => manyCustomers(site, manyRows);
  const due = Object.entries(all).filter(([name]) => !site.own.first(demoStep, { name }));
  if (!due.length) return;
  const passwordHash = await hashPassword('clean123');
  site.own.together(() => {
    for (const [name, step] of due) {
      step(site, passwordHash);
      site.own.create(demoStep, { name });
    }
  });
}

export async function restoreDemo(site: Site) {
  for (const { sqlName } of [...apiTables, ...siteTables]) site.database.exec(`delete from ${sqlName}`);
  site.database.exec('delete from sqlite_sequence');
  await fillWithDemo(site);
}
