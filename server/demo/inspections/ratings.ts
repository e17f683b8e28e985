/*
 * Rates areas and derives the scores from the chosen levels. rate sends each area through
 * inspectArea, which creates an inspect, rates every item of the area, stores photos, and returns
 * the area's score; the rounded mean of these goes on the inspection. Areas, items and levels must
 * be in the store already. A second call for the same area adds another inspect and doesn't
 * replace the first.
 */
import type { Site } from '../../site.ts';
import type { Records } from '../../store/records.ts';
import type { Row } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import {
  inspect,
  inspectImage,
  inspection,
  inspectionArea,
  inspectionItem,
  itemOfArea,
  ratedItem,
  ratingLevel,
} from '../../tables/inspections/tables.ts';
import { brightside } from '../account/people.ts';
import { putPicture } from '../images/pictures.ts';
import { inEnglish } from './areas.ts';

/** What an item was given: its level, a note, and some of the demo pictures. */
export type Rating = [level: string, comment?: string, ...pictures: string[]];

/** By area and item. The items that aren't named were fine. */
export type Findings = Record<string, Record<string, Rating>>;

/** Inspects each of these areas once, and gives the inspection the score that follows. */
export function rate(site: Site, inspectionId: unknown, areas: Row[], findings: Findings = {}) {
  const records = site.records(brightside);
  const scores = areas.map((area) => inspectArea(site, records, area, findings));
  // Areas count equally, whatever their weights add up to: 62 and 95 give 79. No areas give null
  // rather than a division by zero.
  const score = scores.length ? Math.round(sum(scores) / scores.length) : null;
  records.save(inspection, inspectionId, { score });
}

export const areasToRate = (records: Records, inspectionId: unknown) =>
  records.find(inspectionArea, { inspectionId, isTemplate: '0' }, { sort: 'printOrder' });

function inspectArea(site: Site, records: Records, area: Row, findings: Findings): number {
  const { id: inspectionAreaId, inspectionId, areaDescription } = area;
  // Matches the whole description, so findings for "Restrooms" don't apply to "Restrooms, upper
  // floor".
  const found = findings[String(areaDescription)] ?? {};
  const { id: inspectId } = records.create(inspect, {
    inspectionId,
    inspectionAreaId,
    ...inEnglish('name', `${areaDescription} 1`),
  });
  const rated = records.find(itemOfArea, { inspectionAreaId }).map(({ ratingId, itemWeight, ...row }) => {
    const itemId = row['inspectionItemId'];
    const item = String(records.get(inspectionItem, itemId)?.['itemDescription']);
    // Varies the unnamed items without chance, so each run with the same ids gives the same
    // result: in area 7 the second item gets Good, as 7 + 2 divides by three. Questions are left
    // out because their scale has no Good.
    const wasGood = ratingId === '1' && (Number(inspectionAreaId) + Number(row['printOrder'])) % 3 === 0;
    const [name, comment, ...pictures] = found[item] ?? (wasGood ? ['Good'] : []);
    // Without a name this takes the first level of the scale, Excellent or Yes by the order of
    // creation. A name that the scale lacks finds nothing, and reading its id throws.
    const level = records.first(ratingLevel, { ratingId, ...(name && { name }) })!;
    const { id } = records.create(ratedItem, {
      inspectId,
      itemId,
      ratingsId: ratingId,
      ratingLevelsId: level['id'],
      ...(comment && inEnglish('comment', comment)),
    });
    pictures.forEach((picture, at) =>
      addPhoto(site, String(id), picture, `${1714557599 + at}-${String(id)}`),
    );
    return { level, weight: Number(itemWeight) };
  });
  // Weighted mean of the percents. An entrance with Poor doors of weight 2, Fair mats, and 100 for
  // the other two items gives (50 + 60 + 100 + 100) / 5 = 62. An area needs at least one item, or
  // this is 0 / 0.
  const total = sum(rated.map(({ level, weight }) => Number(level['levelPercent']) * weight));
  const areaScore = Math.round(total / sum(rated.map(({ weight }) => weight)));
  const isDeficient = rated.some(({ level }) => isOn(level['deficient']));
  // Saved only now, since the inspect had to exist first for the rated items to point to it.
  records.save(inspect, inspectId, { areaScore, isDeficient });
  return areaScore;
}

function addPhoto(site: Site, itemId: string, picture: string, name: string) {
  putPicture(site, picture, `Inspects/${itemId}`, name);
  site.records(brightside).create(inspectImage, { inspectToItemId: itemId, name });
}

const sum = (numbers: number[]) => numbers.reduce((total, each) => total + each, 0);
