/*
 * Shows photos in two ways: through the history of images on the lobby ticket, and in a slideshow
 * built from local drawings. The ticket rows extend one another from tab to entry to single photo.
 */
import { base64Of, drawings, openSlideshow } from '../../images/support/gallery.ts';
import { demoTicket, openTicket } from '../../tickets/support/demoTickets.ts';
import type { Row } from '../row.ts';
import { inTurn, tap } from '../steps.ts';

const imagesTab = openTicket(demoTicket.lobby, 'Images');
/**
 * The viewer row expects '1 of 2', so this entry must hold two photos.
 */
const entry = inTurn(imagesTab, tap(/images added/));
/**
 * Data URLs carry the pictures inside the slides themselves. The row expects '1 of 5', which ties
 * it to the number of drawings.
 */
const slides = drawings.map((file) => ({
  src: `data:image/jpeg;base64,${base64Of(file)}`,
  showHeader: true,
  showFooter: true,
}));

// prettier-ignore
export const rows: Row[] = [
  { name: 'images/gallery', state: 'member.imageGallery', user: 'master', shows: 'saved when you go back',
    steps: [imagesTab, tap('Add Photo')] },
  { name: 'images/entry', state: 'member.imageGalleryView', user: 'master', shows: 'Images', steps: [entry] },
  { name: 'images/viewer', state: 'member.imageView', user: 'master', shows: '1 of 2', steps: [entry, tap('Photo 1')] },
  { name: 'images/delete', state: 'member.imageView', user: 'master', shows: 'Delete Image?',
    steps: [entry, tap('Photo 2'), tap('Delete')] },
  { name: 'images/slideshow', state: 'member.imageViewFromSrc', user: 'master', shows: '1 of 5',
    steps: [openSlideshow(slides)] },
];
