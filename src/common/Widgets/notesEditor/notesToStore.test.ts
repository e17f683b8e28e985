import { notesToStore } from './notesToStore';

it.each([
  ['Key\nCode', 'Key<br>Code'],
  // The lines are made already, so the source's own would show as gaps.
  ['<p>Key</p>\n<p>Code 2</p>', '<p>Key</p>\n<p>Code 2</p>'],
  ['Key<br>\nCode 2', 'Key<br>\nCode 2'],
])('stores the edited notes %j', (edited, stored) => expect(notesToStore(edited, 'Key')).toBe(stored));
