/*
 * Tests, on a page with room for nine characters, how a sample is cut down to fit.
 */
import { addSample, sampleInspectionForm } from './samplePage';
import { readable } from './testing/countingSurface';

it('puts an area beside the one before, of which only some rows fit', () => {
  const area = (name: string, ...rows: string[]) =>
    `<div class="sectionHeader">${name}</div><ul>${rows.map((row) => `<li>${row}</li>`).join('')}</ul>`;
  const sample = (...areas: string[]) => `<div class="sampleInspectionSection">${areas.join('')}</div>`;
  let shown = '';
  // Only an accepted text is stored, so the last one that fit remains: A, aaa, aaa, B and b make
  // nine.
  const show = (text: string) => readable(text).length <= 9 && !!(shown = text);
  Array.from(addSample(sample(area('A', 'aaa', 'aaa', 'aaa'), area('B', 'b')), sampleInspectionForm, show));
  expect(shown).toBe(sample(area('A', 'aaa', 'aaa'), area('B', 'b')));
});
