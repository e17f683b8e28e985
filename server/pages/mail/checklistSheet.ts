/*
 * Builds a checklist's report in memory and gives it as an attachment. The checklist is read
 * through the user's own view of the records, and its shown form supplies the facts at the top.
 * Then comes a section for each area that has tasks, with notes and photos on request. The photos
 * are the files that the image pages store, found through the same `fileOf`.
 */
import { existsSync, readFileSync } from 'node:fs';
import { Refusal } from '../../refusal.ts';
import type { SignedIn } from '../../session/signedIn.ts';
import type { Site } from '../../site.ts';
import type { Row } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { areasOf, shownChecklists, tasksOf } from '../../tables/checklists/checklists.ts';
import { areaImage, checklist } from '../../tables/checklists/tables.ts';
import { fileOf } from '../imagePages.ts';
import type { Attachment } from './attachmentFolders.ts';
import { Sheet } from './sheet.ts';

/** The report that goes with a checklist's e-mail: what was done where, with the areas' notes and photos if wanted. */
export function checklistSheet(
  site: Site,
  user: SignedIn,
  id: unknown,
  withNotesAndImages: boolean,
): Attachment {
  const records = site.recordsFor(user);
  const stored = records.get(checklist, id);
  // A checklist that the user may not see ends here too, just like a deleted one.
  if (!stored) throw new Refusal(404, 'This checklist no longer exists');
  const [row] = shownChecklists({ records, user }, [stored]);

  const sheet = new Sheet(String(row['checklistName']));
  sheet.letterhead(String(user.company['companyname']), String(row['checklistName']));
  const ofBuilding = Boolean(row['buildingname']);
  // With a building the parts come from fields such as `buildingCity`, otherwise from
  // `customerCity` and its like. An empty part becomes an empty list, which `flatMap` drops, so
  // the joined address has no stray commas.
  const address = (['Address', 'City', 'State', 'Zip'] as const).flatMap(
    (part) => row[`${ofBuilding ? 'building' : 'customer'}${part}`] || [],
  );
  sheet.fact('Customer', row['customerName']);
  sheet.fact('Building', row['buildingname']);
  sheet.fact('Address', address.join(', '));
  // An empty date is passed on as it is, because `dateText` would turn it into "Invalid Date".
  sheet.fact('Date', row['displayDate'] && dateText(String(row['displayDate'])));
  sheet.fact('Employee', [row['firstName'], row['lastName']].filter(Boolean).join(' '));
  sheet.fact('Ticket', row['ticketNumber']);
  sheet.fact('Completed', `${row['completedTasks']} of ${row['numTasks']} tasks`);

  for (const area of areasOf(records, id)) {
    const tasks = tasksOf(records, area['id']);
    // An area without tasks is left out whole, with its notes and photos.
    if (!tasks.length) continue;
    sheet.heading(String(area['customName'] || area['originalName']));
    for (const { taskDesc, isDone } of tasks) sheet.task(String(taskDesc), isOn(isDone));
    if (!withNotesAndImages) continue;
    if (area['notes']) sheet.paragraph(`Note: ${area['notes']}`);
    sheet.pictures(picturesOf(area));
  }
  return { name: `Checklist_${row['ticketNumber']}.pdf`, content: sheet.bytes() };

  /** A photo whose upload never came is left out. */
  function picturesOf({ id: areaId }: Row): Buffer[] {
    // An area's photos lie in a folder named by the area's id, which is why the id goes along as
    // the item.
    return records
      .find(areaImage, { checklistAreaId: areaId })
      .map(({ name }) =>
        fileOf(site, user.account, { imageType: 'Checklists', imageName: String(name) }, String(areaId)),
      )
      .filter((file) => existsSync(file))
      .map((file) => readFileSync(file));
  }
}

/**
 * A bare day such as "2024-03-05" is read as midnight UTC. Formatting it in UTC too gives
 * "Tuesday, March 5, 2024", where a time zone west of it would give the day before.
 */
const dateText = (day: string) =>
  new Date(day).toLocaleDateString('en-US', { dateStyle: 'full', timeZone: 'UTC' });
