import { copyFileSync, mkdirSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { Site } from '../../site.ts';
import { users } from '../../tables/account/tables.ts';
import { customer } from '../../tables/customers/tables.ts';
import { employee } from '../../tables/employees/tables.ts';
import { brightside } from '../account/people.ts';

export function pictures(site: Site) {
  const put = (picture: string, type: string, name: string) => {
    const file = join(site.dataDir, 'images', brightside, type, `${name}.jpg`);
    mkdirSync(dirname(file), { recursive: true });
    copyFileSync(join(import.meta.dirname, `${picture}.jpg`), file);
  };
  put('logo', 'Logo', 'brightside');
  site.own.save(users, brightside, { logo: 'brightside' });
  put('face', 'Employees', '81');
  site.records(brightside).save(employee, '81', { hasPhoto: '1' });
  put('building', 'Customers', '12');
  site.records(brightside).save(customer, '12', { hasPhoto: '1' });
}
