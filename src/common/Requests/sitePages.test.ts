/*
 * Pins the exact text that `toForm` builds from nested, empty and special values.
 */
import { toForm } from './sitePages';

it('writes form fields in order, records in brackets, nothing as an empty text', () => {
  const form = toForm({
    save: true,
    name: 'R&D <North>',
    company: { zip: null, city: 'Québec' },
    note: undefined,
  });
  // The brackets get encoded with the name: `company[zip]` becomes `company%5Bzip%5D`.
  expect(form).toBe(
    'save=true&name=R%26D%20%3CNorth%3E&company%5Bzip%5D=&company%5Bcity%5D=Qu%C3%A9bec&note=',
  );
});
