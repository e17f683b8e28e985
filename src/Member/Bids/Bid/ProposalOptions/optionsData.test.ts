/*
 * Pins down the functions that translate between the web site's options page and the app, with
 * plain objects and JSON text, so no Angular and no server take part. Answers go in as the site
 * may send them, with numbers as texts, and come out sorted and typed. The form is checked in the
 * other direction, as one fixed set of fields from which each choice changes a few.
 */
import { describe, expect, it } from 'vitest';
import { mayPutSectionAt, optionsForm, readOptions, type ProposalOptionsData } from './optionsData';

const record = { user_proposals__id: '7', user_proposals__cb_pagenumbers: 'Y' };
const section = (id: number, order: string) => ({ id: String(id), section_id: '3', section_order: order });

describe('the answer of the options page', () => {
  const read = (answer: object) => readOptions(JSON.stringify({ record, customSections: [], ...answer }));

  it('is put in order by number, from a list or an object', () => {
    const customSections = ['10', '9', '2'].map((printorder, id) => ({ id, printorder }));
    // The key order and the order as text would both put "10" first; only a comparison by number
    // gives 9 before 10, hence the ids 2 and 1.
    const sections = { b: section(1, '10'), a: section(2, '9') };
    const options = read({ sections, customSections });
    expect(options.sections.map(({ id }) => id)).toEqual([2, 1]);
    expect(options.customSections.map(({ printorder }) => printorder)).toEqual(['2', '9', '10']);
  });

  it('keeps unknown fields, and adds none', () => {
    const { sections } = read({
      sections: [{ ...section(1, '1'), report_proposal_id: '7', isDefault: '1' }],
    });
    // A missing user_proposal_id must stay missing: converting it regardless would give NaN, which
    // fails this comparison.
    expect(sections).toEqual([
      { id: 1, section_id: 3, section_order: 1, report_proposal_id: '7', isDefault: '1' },
    ]);
  });

  it.each([{}, { sections: [], customSections: null }, { sections: [], record: null }])(
    'is refused without its lists: %j',
    (answer) => expect(() => read(answer)).toThrow(),
  );
});

it('lets nothing come before the first two sections', () => {
  expect([0, 1, 2, 17, 18].map(mayPutSectionAt)).toEqual([false, false, true, true, false]);
});

describe('the form', () => {
  const options = { record, scrollGoto: '40', sections: [], customSections: [] } as ProposalOptionsData;
  const unchanged = {
    lastActive: '0',
    lastSection: '0',
    customSection: 'N',
    user_proposals__id: '7',
    scrollGoto: '40',
    pageNumberPosition: '120',
    user_proposals__cb_pagenumbers: 'Y',
    toggle: 'on',
  };

  // The undefined toggle stands for an absent field, as toEqual treats the two alike.
  it.each([
    [{ section: 6 }, { lastActive: '6' }],
    [{ customSection: '2' }, { lastActive: '2', customSection: 'Y' }],
    [{ pageNumbers: 'N' as const }, { user_proposals__cb_pagenumbers: 'N', toggle: undefined }],
  ])('for %j', (choice, changed) => {
    expect(optionsForm(options, choice, 120)).toEqual({ ...unchanged, ...changed });
  });
});
