import type { FastifyInstance } from 'fastify';
import { mkdir, readFile, rename, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { Refusal } from '../refusal.ts';
import { userOfToken } from '../session/signedIn.ts';
import type { Site } from '../site.ts';
import type { Records } from '../store/records.ts';
import type { Fields, Table } from '../store/table.ts';
import { customer, customerBuilding } from '../tables/customers/tables.ts';
import { employee } from '../tables/employees/tables.ts';
import { imageSize } from './imageSize.ts';

/** Records with one photo, which count the photos that a new one has replaced. */
const photographed: Record<string, Table> = {
  Customers: customer,
  CustomerBuildings: customerBuilding,
  Employees: employee,
};
const types = [
  ...Object.keys(photographed),
  'Logo',
  'eSignature',
  'Tickets',
  'Inspections',
  'Inspects',
  'Checklists',
];

interface ImageRequest {
  token?: string;
  userId?: string;
  id?: string;
  itemId?: string;
  imageType: string;
  imageName: string;
  imageData?: string;
  archiveOnly?: boolean;
  getDimensions?: boolean;
}

export function imagePages(app: FastifyInstance, site: Site) {
  app.post('/images/getImage.php', async (request, reply) => {
    const wanted = request.body as ImageRequest;
    const user = userOfToken(site, wanted.token);
    // Review pages are open to customers, who see the company's logo and no other picture.
    if (!user && wanted.imageType !== 'Logo') throw new Refusal(401, 'Sign in first');
    const file = fileOf(site, user?.account ?? String(wanted.userId), wanted, wanted.itemId);
    const image = await readFile(file).catch(() => undefined);
    if (!image) throw new Refusal(404, 'There is no such picture');
    const data = image.toString('base64');
    return wanted.getDimensions ? { data, ...imageSize(image) } : reply.type('text/plain').send(data);
  });

  app.post('/images/saveImage.php', async (request) => {
    const sent = request.body as ImageRequest;
    const user = userOfToken(site, sent.token);
    if (!user) throw new Refusal(401, 'Sign in first');
    const file = fileOf(site, user.account, sent, sent.id);
    const table = photographed[sent.imageType];
    const data = sent.imageData?.replace(/^data:[^,]*,/, '') ?? '';
    if (!data && !sent.archiveOnly) throw new Refusal(400, 'There is no picture in this request');
    await mkdir(dirname(file), { recursive: true });
    if (table) {
      const records = site.records(user.account);
      const row = records.get(table, sent.imageName);
      if (!row) throw new Refusal(404, `There is no ${table.name} ${sent.imageName}`);
      if (!table.isChangeable({ body: {}, user, records, site }, row)) {
        throw new Refusal(403, `You may not change this ${table.name}`);
      }
      await archive(records, table, sent.imageName, file);
    }
    if (!sent.archiveOnly) await writeFile(file, Buffer.from(data, 'base64'));
    return true;
  });
}

async function archive(records: Records, table: Table, id: string, file: string) {
  const number = Number(records.get(table, id)?.['photoNum'] ?? 0);
  const old = join(dirname(file), 'archive', `${id}-${number}.jpg`);
  await mkdir(dirname(old), { recursive: true });
  const isThere = await rename(file, old).then(
    () => true,
    () => false,
  );
  if (isThere) records.save(table, id, { photoNum: number + 1 } satisfies Fields);
}

/** Names come from requests, so only plain ones become part of a path. */
function fileOf(site: Site, account: string, { imageType, imageName }: ImageRequest, owner = ''): string {
  const name = String(imageName);
  const isPlain =
    /^(archive\/)?[\w-][\w.-]*$/.test(name) && [account, owner].every((id) => /^\d*$/.test(String(id)));
  if (!types.includes(imageType) || !isPlain) throw new Refusal(400, 'There is no picture of that name');
  // Two phones may give their pictures one name; the record that they belong to tells them apart.
  const folder = photographed[imageType] || imageType === 'Logo' ? '' : String(owner);
  return join(site.dataDir, 'images', account, imageType, folder, `${name}.jpg`);
}
