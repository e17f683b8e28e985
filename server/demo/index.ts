import type { Site } from '../site.ts';
import { demoStep } from '../tables/site.ts';
import { customers, manyCustomers } from './customers.ts';
import { people } from './people.ts';

type Step = (site: Site) => void | Promise<void>;

/** Each runs once for a folder of data, so a step that is added later also reaches the folders of today. */
const steps: Record<string, Step> = { people, customers };

export async function fillWithDemo(site: Site, manyRows = 0) {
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
