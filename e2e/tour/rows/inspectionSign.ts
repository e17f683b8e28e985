/*
 * Tour rows for the signature tab of one demo inspection and for the entry screen behind its
 * Inspector line.
 */
import { demoInspection, openInspection } from '../../inspections/support/demoInspections.ts';
import type { Row } from '../row.ts';
import { tap } from '../steps.ts';

/**
 * The entry row ends once that screen is open; its steps draw no signature.
 */
export const rows: Row[] = [
  {
    name: 'inspections/sign/tab',
    state: 'member.inspections.detail.signature',
    user: 'master',
    shows: 'Customer',
    steps: [openInspection(demoInspection.showroom, 'signature')],
  },
  {
    name: 'inspections/sign/entry',
    state: 'member.inspections.detail.signatureEntry',
    user: 'master',
    shows: 'Clear',
    steps: [openInspection(demoInspection.showroom, 'signature'), tap(/Inspector/)],
  },
];
