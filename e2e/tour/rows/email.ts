import type { Row } from '../row.ts';
import { open } from '../steps.ts';

// prettier-ignore
export const rows: Row[] = [
  { name: 'email/proposal', state: 'member.email', user: 'master', shows: 'Main Street nightly.pdf',
    steps: [open('member.email', '?type=module&module=janitorial&bidId=501')] },
  { name: 'email/noBody', state: 'member.viewEmail', user: 'master', shows: 'No text to show' },
];
