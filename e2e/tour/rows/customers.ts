import * as to from '../routes.ts';
import type { Row } from '../row.ts';
import { open, search, tap, tapText } from '../steps.ts';

// prettier-ignore
export const rows: Row[] = [
  { name: 'customers/list', state: 'member.customers.select', user: 'master', shows: 'Select Existing' },
  { name: 'customers/listOpen', state: 'member.customers.select', user: 'master', shows: 'Cascade Dental',
    steps: [open('member.customers.select'), tapText('Select Existing')] },
  { name: 'customers/listOfSupervisor', state: 'member.customers.select', user: 'limited', shows: 'Maple Court',
    steps: [open('member.customers.select'), tapText('Select Existing')] },
  { name: 'customers/create', state: 'member.customers.create', user: 'master', shows: 'Add Customer' },
  { name: 'customers/info', state: 'member.customers.customer.info', user: 'master', shows: 'Buildings',
    steps: [to.customer] },
  { name: 'customers/infoOfSupervisor', state: 'member.customers.customer.info', user: 'limited', shows: 'Buildings',
    steps: [to.customer] },
  { name: 'customers/buildings', state: 'member.customers.customer.info', user: 'master', shows: 'North Clinic',
    steps: [to.customer, tap('Buildings')] },
  { name: 'customers/building', state: 'member.customers.customer.building', user: 'master', shows: 'Add Photo',
    steps: [to.customer, tap('Buildings'), tap('Open North Clinic')] },
  { name: 'customers/newBuilding', state: 'member.customers.customer.building', user: 'master', shows: 'Add Photo',
    steps: [to.customer, tap('Buildings'), tap('Add Building')] },
  { name: 'customers/bids', state: 'member.customers.customer.bids', user: 'master', shows: 'Main Street nightly',
    steps: [to.customer, tap('Bids')] },
  { name: 'customers/bidsOfEstimator', state: 'member.customers.customer.bids', user: 'custom', shows: 'Waiting rooms',
    steps: [to.customer, tap('Bids')] },
  { name: 'customers/notes', state: 'member.customers.customer.notes', user: 'master', shows: 'Notes',
    steps: [to.customer, tap('Expand notes')] },
  { name: 'customers/photo', state: 'member.imageView', user: 'master', shows: 'Delete',
    steps: [to.customer, tap('The building')] },

  { name: 'prospects/list', state: 'member.prospects.select', user: 'master', shows: 'Select Existing' },
  { name: 'prospects/noMatch', state: 'member.prospects.select', user: 'master', shows: 'Nothing found',
    steps: [open('member.prospects.select'), tapText('Select Existing'), search('zzz')] },
  { name: 'prospects/none', state: 'member.prospects.select', user: 'other', shows: 'No prospects yet' },
  { name: 'prospects/create', state: 'member.prospects.create', user: 'master', shows: 'Add Prospect' },
  { name: 'prospects/info', state: 'member.prospects.prospect.info', user: 'master', shows: 'Add Photo',
    steps: [to.prospect] },
  { name: 'prospects/bids', state: 'member.prospects.prospect.bids', user: 'master', shows: 'Brewery floors',
    steps: [to.prospect, tap('Bids')] },
];
