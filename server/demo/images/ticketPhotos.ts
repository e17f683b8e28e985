/*
 * Adds photos to two tickets, with one history entry for each visit and its pictures attached to
 * that entry. The entry is created first, since the image rows need its id.
 */
import type { Site } from '../../site.ts';
import { ticketHistory, ticketImage } from '../../tables/tickets/tables.ts';
import { brightside } from '../account/people.ts';
import { companyTime } from '../days.ts';
import { putPicture } from './pictures.ts';

/**
 * Hours are decimal and on the company's clock: 18.2 is 18:12, on the work day before today for
 * -1.
 */
const entries = [
  { ticketId: '701', userAccessId: '64', day: -1, hour: 18.2, pictures: ['floorBefore'] },
  { ticketId: '701', userAccessId: '62', day: -1, hour: 20.4, pictures: ['wetFloor', 'floorAfter'] },
  { ticketId: '707', userAccessId: '62', day: -4, hour: 15.6, pictures: ['crackedTiles', 'cleanTiles'] },
];

export function ticketPhotos(site: Site) {
  const records = site.records(brightside);
  for (const { ticketId, userAccessId, day, hour, pictures } of entries) {
    const date = companyTime(day, hour);
    const type = pictures.length > 1 ? 'images added' : 'image added';
    const { id } = records.create(ticketHistory, { ticketId, userAccessId, type, date });
    pictures.forEach((picture, position) => {
      // The entry's second and the position make the name, the same for row and file. Two entries
      // of one ticket must therefore differ in their second.
      const name = `${Math.floor(new Date(date).getTime() / 1000)}-${position}`;
      records.create(ticketImage, { ticketHistoryId: id, name });
      putPicture(site, picture, `Tickets/${ticketId}`, name);
    });
  }
}
