/*
 * Tour rows for rating an inspection: its areas, the inspects in an area, the form of one inspect
 * and the photos of an item. The shared steps form a chain in which each goes one screen deeper,
 * and rows stop at different depths. The last two rows reach photos from a ticket instead, and so
 * end in states outside the inspection detail.
 */
import { demoInspection, openInspection } from '../../inspections/support/demoInspections.ts';
import { demoTicket, openTicket } from '../../tickets/support/demoTickets.ts';
import type { Row } from '../row.ts';
import { inTurn, see, tap } from '../steps.ts';

/**
 * The counts in the rows come from this data: '2 of 3' for `showroom` and '0 of 3' for `monthly`.
 */
const { showroom, monthly, quarterly, skipped } = demoInspection;
const areasOf = (id: string) => openInspection(id, 'areas');
/**
 * Two similar taps on two screens: the first opens the area and its list, the second opens the
 * numbered inspect in that list. The `inspects` row stops between them.
 */
const inspect = inTurn(areasOf(showroom), tap(/Showroom/), tap(/Showroom 1/));
/**
 * The label includes the photo count, so a second photo on this item would change the text to tap.
 */
const itemPhotos = inTurn(inspect, tap('1 photo of Tile floor'));
/**
 * Goes through the ticket's own list of inspects and ends on the item whose note mentions
 * fingerprints.
 */
const ticketPhotos = inTurn(
  openTicket(demoTicket.inspection, 'InspectList'),
  tap('Entrance 1'),
  tap(/Fingerprints/),
);

// prettier-ignore
export const rows: Row[] = [
  { name: 'inspections/areas', state: 'member.inspections.detail.areas', user: 'master', shows: '2 of 3',
    steps: [areasOf(showroom)] },
  { name: 'inspections/areasUntouched', state: 'member.inspections.detail.areas', user: 'master', shows: '0 of 3',
    steps: [areasOf(monthly)] },
  { name: 'inspections/areasCompleted', state: 'member.inspections.detail.areas', user: 'master', shows: 'Deficient',
    steps: [areasOf(quarterly)] },
  { name: 'inspections/areasSkipped', state: 'member.inspections.detail.areas', user: 'master', shows: 'Gym floor',
    steps: [areasOf(skipped)] },
  { name: 'inspections/email', state: 'member.inspections.detail.areas', user: 'master', shows: 'Select to Include:',
    steps: [areasOf(quarterly), see('Deficient'), tap('Email')] },
  { name: 'inspections/inspects', state: 'member.inspections.detail.inspectList', user: 'master', shows: '1 Inspects',
    steps: [areasOf(showroom), tap(/Showroom/)] },
  { name: 'inspections/inspect', state: 'member.inspections.detail.inspectForm', user: 'master', shows: 'Two cracked',
    steps: [inspect] },
  { name: 'inspections/inspectDelete', state: 'member.inspections.detail.inspectForm', user: 'master',
    shows: 'Delete Inspect?', steps: [inspect, tap('Delete')] },
  { name: 'inspections/inspectCompleted', state: 'member.inspections.detail.inspectForm', user: 'master',
    shows: 'Fingerprints', steps: [areasOf(quarterly), tap(/Entrance/), tap(/Entrance 1/)] },
  { name: 'inspections/itemPhotos', state: 'member.inspections.detail.inspectImageGallery', user: 'master',
    shows: 'saved when you go back', steps: [itemPhotos] },
  { name: 'inspections/itemPhoto', state: 'member.inspections.detail.inspectImageView', user: 'master',
    shows: 'Delete', steps: [itemPhotos, tap(/^Photo 1/)] },
  { name: 'tickets/inspectPhotos', state: 'member.inspectImageGallery', user: 'master', shows: 'Images',
    steps: [ticketPhotos] },
  { name: 'tickets/inspectPhoto', state: 'member.inspectImageView', user: 'master', shows: '1 of 2',
    steps: [ticketPhotos, tap(/^Photo 1/)] },
];
