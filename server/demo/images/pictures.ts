/*
 * Copies drawings into the folder of the site's images and marks the rows they belong to. A file
 * alone isn't enough here: the logo's name or hasPhoto is saved beside it.
 */
import { copyFileSync, mkdirSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { Site } from '../../site.ts';
import { users } from '../../tables/account/tables.ts';
import { customer } from '../../tables/customers/tables.ts';
import { employee } from '../../tables/employees/tables.ts';
import { brightside } from '../account/people.ts';

/** Stores one of the drawings in this folder as a picture of the demo company. */
export function putPicture(site: Site, picture: string, folder: string, name: string) {
  const file = join(site.dataDir, 'images', brightside, folder, `${name}.jpg`);
  // The folder may have several levels, such as Tickets/701, and may exist already; recursive
  // allows for both. A picture of the same name is replaced.
  mkdirSync(dirname(file), { recursive: true });
  copyFileSync(join(import.meta.dirname, `${picture}.jpg`), file);
}

/**
 * Employee 81 and customer 12 must be stored before, as their rows are updated here.
 */
export function pictures(site: Site) {
  putPicture(site, 'logo', 'Logo', 'brightside');
  site.own.save(users, brightside, { logo: 'brightside' });
  putPicture(site, 'face', 'Employees', '81');
  site.records(brightside).save(employee, '81', { hasPhoto: '1' });
  putPicture(site, 'building', 'Customers', '12');
  site.records(brightside).save(customer, '12', { hasPhoto: '1' });
}
