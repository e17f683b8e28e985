/*
 * Checks how far the tables of a report's head reach when names, addresses or values need more
 * lines. Each case lays out a head on a new report, collects the frames drawn on its first page
 * and compares their tops and heights in millimetres.
 */
import { measureWith, newDocument } from '@/common/Pdf/helvetica';
import { inMillimetres } from '@/common/Pdf/pageUnits';
import { createHeader, type ReportHead } from './reportHead';
import { newReport } from './reportPage';

const place = { name: 'Harbor Dental', address: '100 Alder St', cityStateZip: 'Portland, OR 97201' };
const longName = 'The Harbor View Dental and Orthodontic Practice of Portland';
const people = { label: 'Assigned', values: ['Ana Torres', 'Lee Wong', 'Emma Wilson'] };

async function headOf(head: Partial<ReportHead>) {
  const pages = newReport(measureWith(newDocument(inMillimetres), inMillimetres), null);
  const company = { companyName: 'Brightside' };
  const end = createHeader(pages, { company, name: '1', tableTitle: 'Ticket', rows: [], place, ...head });
  // Frames come in the order drawn: the rows of the info table, then the address.
  const boxes = pages.pages[0].flatMap((drawing) =>
    drawing.kind === 'box' ? [{ top: drawing.y, height: drawing.height }] : [],
  );
  return { end, boxes };
}

// Tables begin at 16.5 + 27.5 = 44 unless a long name pushes them down. Three address lines fit
// the minimum height of 22, four need 23.53, and a repeated name counts once. Three values take 3
// * 5.75 = 17.25.
it.each([
  ['a short address', {}, [{ top: 44, height: 22 }]],
  ['four lines', { place: { ...place, buildingName: 'Main Street' } }, [{ top: 44, height: 23.53 }]],
  ['a name given twice', { place: { ...place, buildingName: place.name } }, [{ top: 44, height: 22 }]],
  ['a name of two lines', { place: { ...place, name: longName } }, [{ top: 44, height: 23.53 }]],
  ['no place', { place: null, rows: [people] }, [{ top: 44, height: 17.25 }]],
  [
    'a value that is too long for its row',
    { place: null, rows: [{ label: 'Category', values: ['Carpet and upholstery cleaning'] }, people] },
    [
      { top: 44, height: 11.5 },
      { top: 55.5, height: 17.25 },
    ],
  ],
  ['a record with a long name', { name: `${longName} `.repeat(3) }, [{ top: 61.87, height: 22 }]],
])('makes room for %s', async (_, head, expected) => {
  const { boxes, end } = await headOf(head);
  expect(boxes).toEqual(
    expected.map(({ top, height }) => ({ top: expect.closeTo(top, 1), height: expect.closeTo(height, 1) })),
  );
  // The returned height must be the foot of the lowest frame, since the report's body follows from
  // there.
  expect(end).toBeCloseTo(Math.max(...boxes.map(({ top, height }) => top + height)));
});
