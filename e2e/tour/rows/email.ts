import type { Row } from '../row.ts';

// prettier-ignore
export const rows: Row[] = [
  { name: 'email/noBody', state: 'member.viewEmail', user: 'master', shows: 'No text to show' },
];
