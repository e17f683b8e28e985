/*
 * Lays out reports with texts of awkward lengths and checks that nothing overlaps and that the
 * number of pages is right. It looks at the laid-out pages themselves, so no PDF has to be written
 * or read.
 */
import { measureWith, newDocument } from '@/common/Pdf/helvetica';
import { inMillimetres } from '@/common/Pdf/pageUnits';
import { collisions } from '@/domain/Reports/testing/collisions';
import { layOutInspectionTicket, type InspectionTicketReport } from './inspectionTicketPages';

const item = { id: '1', itemDescription: 'Glass', ratingName: 'Poor', color: 'C0392B', comment: null };
const short: InspectionTicketReport = {
  head: {
    company: { companyName: 'Brightside' },
    name: '1009',
    tableTitle: 'Ticket',
    rows: [{ label: 'Category', values: ['Inspection'] }],
    place: null,
  },
  title: 'Walk-through',
  notes: '',
  areas: [{ areadesc: 'Entrance', inspects: [{ name: 'Entrance 1', inspectItems: [item] }] }],
  photos: [],
};

/**
 * A case names only what differs from the short report. Fields are replaced whole and not merged,
 * which is why a case with another `head` spells out all of it.
 */
const layOut = async (report: Partial<InspectionTicketReport>) =>
  layOutInspectionTicket(measureWith(newDocument(inMillimetres), inMillimetres), {
    ...short,
    ...report,
  });

const many = (text: string, times: number) => Array.from({ length: times }, () => text).join(' ');
const wordy = many('Doors gaping by the glass partition.', 6);
/**
 * It belongs to item 1, the id that every item here has. In the case with three items and four
 * photos, each item therefore draws all four, twelve in all.
 */
const photo = { inspectToItemId: '1', data: 'data:', width: 900, height: 900, imageName: '1' };
const found = { ...item, itemDescription: wordy, comment: many(wordy, 12) };

// No case has fewer than two pages, since the findings start on a new one. At a step of 4.25 mm,
// 46 lines of notes need 34 mm more than 38, enough to push the end of the notes and the lines to
// sign on to a page of their own.
it.each([
  ['short texts', {}, 2],
  [
    'long names',
    {
      head: {
        company: {
          companyName: wordy,
          companyAddress2: 'Floor 2',
          companyCityStateZip: 'Portland',
          logo: 'data:',
        },
        name: '1009',
        tableTitle: 'Ticket',
        rows: [
          { label: 'Assigned', values: ['Bartholomew Featherstonehaugh', 'Ana', 'Lee', 'Emma', 'Paweł'] },
        ],
        place: { name: wordy, buildingName: `${wordy} 2`, address: '100 Alder St' },
      },
      title: wordy,
    },
    2,
  ],
  ['notes that end above the lines to sign on', { notes: many('Line\n', 38) }, 2],
  ['notes that go on where these stand', { notes: many('Line\n', 46) }, 3],
  ['notes of two pages', { notes: many(wordy, 60) }, 4],
  [
    'long comments between photos',
    {
      areas: [{ areadesc: wordy, inspects: [{ name: wordy, inspectItems: [found, found, found] }] }],
      photos: [photo, photo, photo, photo],
    },
    5,
  ],
])('keeps %s apart', async (_, report, pageCount) => {
  const laidOut = await layOut(report);
  expect(collisions(laidOut)).toEqual([]);
  expect(laidOut.pages).toHaveLength(pageCount);
});
