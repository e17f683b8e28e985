/*
 * Gives three users the same two proposal sections and the account one row of preferences with
 * every custom option off.
 */
import type { Site } from '../../site.ts';
import { ownSection, promoPrefs } from '../../tables/bids/proposalTables.ts';
import { brightside } from '../account/people.ts';

/**
 * The line breaks inside `content` are part of the text and separate its paragraphs and list
 * entries.
 */
const sections = [
  {
    section_heading: 'Green Cleaning',
    content:
      'We use cleaning agents that are certified for indoor air, in refillable bottles that are mixed by machine. Microfiber cloths are washed after every shift, and each room type has a color of its own.\n\nAsk us for the safety data sheet of anything you see on our carts.',
  },
  {
    section_heading: 'References',
    content:
      'Harbor Dental, Portland: nightly service since 2021\nCascade Tower, Portland: 40 floors, day porters and nights\nWestgate Partners, Beaverton: offices, carpets and windows\n\nWe will gladly put you in touch with them.',
  },
];

/** What the estimators have written for all of their proposals. */
export function proposals(site: Site) {
  const records = site.records(brightside);
  for (const userAccess_id of ['61', '62', '63']) {
    // Each user gets rows of their own, six in all, so a section edited for one stays as it was
    // for the others.
    for (const section of sections) records.create(ownSection, { userAccess_id, ...section });
  }
  // Names no user, unlike the sections above.
  records.create(promoPrefs, {
    useJobCustom: 0,
    useTimesheetCustom: 0,
    useTicketCustom: 0,
    useInspectionCustom: 0,
  });
}
