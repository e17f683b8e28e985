import type { FastifyInstance } from 'fastify';
import { mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { Refusal } from '../refusal.ts';
import type { UserRecords } from '../rights/userRecords.ts';
import { notSignedIn, requireUser, userOfToken } from '../session/signedIn.ts';
import type { Site } from '../site.ts';
import type { Table } from '../store/table.ts';
import { users } from '../tables/account/tables.ts';
import { areaOfChecklist } from '../tables/checklists/tables.ts';
import { customer, customerBuilding } from '../tables/customers/tables.ts';
import { employee } from '../tables/employees/tables.ts';
import { inspection, ratedItem } from '../tables/inspections/tables.ts';
import { ticket } from '../tables/tickets/tables.ts';
import { imageSize } from './imageSize.ts';

// A picture is seen and changed by whoever sees and changes its record, so each type names that record's table.

/** Records with one photo, named by their id. They count the photos that a new one has replaced. */
const onePhoto = new Map<string, Table>([
  ['Customers', customer],
  ['CustomerBuildings', customerBuilding],
  ['Employees', employee],
]);

/** Records with many pictures, whose id comes beside the picture's name. */
const manyPictures = new Map<string, Table>([
  ['Tickets', ticket],
  ['Inspections', inspection],
  ['Inspects', ratedItem],
  ['Checklists', areaOfChecklist],
]);

interface ImageRequest {
  token?: string;
  userId?: string;
  id?: string;
  itemId?: string;
  imageType: string;
  imageName: string;
  imageData?: string;
  archiveOnly?: boolean;
  /** One of an inspection's three, named by its signer. Only these can be deleted. */
  signature?: boolean;
  isDelete?: boolean;
  getDimensions?: boolean;
}

/** What the key of a picture stands for. */
interface KeyedPicture {
  account: string;
  imageType: string;
  itemId: string;
  imageName: string;
}

/** Lets readers without an account see one picture. */
export const pictureKey = (site: Site, picture: KeyedPicture): string => site.keys.make('picture', picture);

export function imagePages(app: FastifyInstance, site: Site) {
  app.post('/images/getImage.php', async (request, reply) => {
    const wanted = request.body as ImageRequest;
    const file = visibleFile(wanted);
    const image = file && (await readFile(file).catch(() => undefined));
    if (!image) throw new Refusal(404, 'There is no such picture');
    const data = image.toString('base64');
    return wanted.getDimensions ? { data, ...imageSize(image) } : reply.type('text/plain').send(data);
  });

  app.post('/images/getImageWithKey.php', async (request) => {
    const { reference, type } = request.body as { reference?: string; type?: string };
    const picture = site.keys.read<KeyedPicture>('picture', reference);
    const isOfType = picture && picture.imageType === type;
    const file = isOfType && fileOf(site, picture.account, picture, picture.itemId);
    const image = file && (await readFile(file).catch(() => undefined));
    if (!image) throw new Refusal(404, 'There is no such picture');
    return { data: image.toString('base64'), ...imageSize(image) };
  });

  app.post('/images/saveImage.php', async (request) => {
    const sent = request.body as ImageRequest;
    const user = requireUser(site, sent.token);
    const records = site.recordsFor(user);
    const file = fileOf(site, user.account, sent, sent.id);
    // A photo is bare base64 text, a signature a data URL.
    const data = (sent.signature ? sent.imageData?.split(',')[1] : sent.imageData) ?? '';
    const isErased = sent.signature && sent.isDelete;
    if (!data && !sent.archiveOnly && !isErased)
      throw new Refusal(400, 'There is no picture in this request');
    if (String(sent.imageName).startsWith('archive/'))
      throw new Refusal(400, 'An archived picture stays as it is');
    const { table, id } = recordOf(sent, sent.id);
    records.requireChangeable(table, id);
    if (isErased) {
      await rm(file, { force: true });
      return true;
    }
    await mkdir(dirname(file), { recursive: true });
    if (onePhoto.has(sent.imageType)) await archive(records, table, sent.imageName, file);
    if (!sent.archiveOnly) await writeFile(file, Buffer.from(data, 'base64'));
    return true;
  });

  function visibleFile(wanted: ImageRequest): string | undefined {
    const user = userOfToken(site, wanted.token);
    // Review pages are open to customers, who see the company's logo and no other picture.
    if (wanted.imageType === 'Logo') return fileOf(site, user?.account ?? ownerOfLogo(site, wanted), wanted);
    if (!user) throw notSignedIn();
    const { table, id } = recordOf(wanted, wanted.itemId);
    return site.recordsFor(user).get(table, id) && fileOf(site, user.account, wanted, wanted.itemId);
  }
}

function recordOf({ imageType, imageName }: ImageRequest, itemId?: string): { table: Table; id: unknown } {
  const table = onePhoto.get(imageType) ?? manyPictures.get(imageType);
  if (!table) throw new Refusal(400, `No record has pictures of the type "${imageType}"`);
  // Photo 3 of record 20 is archived as "archive/20-3".
  const id = onePhoto.has(imageType) ? String(imageName).replace(/^archive\/(\d+)-\d+$/, '$1') : itemId;
  return { table, id };
}

async function archive(records: UserRecords, table: Table, id: string, file: string) {
  const number = Number(records.get(table, id)?.['photoNum'] ?? 0);
  const old = join(dirname(file), 'archive', `${id}-${number}.jpg`);
  await mkdir(dirname(old), { recursive: true });
  const isThere = await rename(file, old).then(
    () => true,
    () => false,
  );
  if (isThere) records.save(table, id, { photoNum: number + 1 });
}

/** A customer who opens an e-mailed review has no user id to send. */
const ownerOfLogo = (site: Site, { userId, imageName }: ImageRequest): string =>
  String(userId || (site.own.first(users, { logo: imageName })?.['id'] ?? ''));

/** Names come from requests, so only plain ones become part of a path. */
export function fileOf(
  site: Site,
  account: string,
  { imageType, imageName }: Pick<ImageRequest, 'imageType' | 'imageName'>,
  itemId = '',
): string {
  const isPlain =
    /^\w+$/.test(imageType) &&
    /^(archive\/)?[\w-][\w.-]*$/.test(imageName) &&
    [account, itemId].every((id) => /^\d*$/.test(String(id)));
  if (!isPlain) throw new Refusal(400, 'There is no picture of that name');
  // Two phones may give their pictures one name; the record that they belong to tells them apart.
  const folder = manyPictures.has(imageType) ? String(itemId) : '';
  return join(site.dataDir, 'images', account, imageType, folder, `${imageName}.jpg`);
}
