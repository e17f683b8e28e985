import * as to from '../routes.ts';
import type { Row } from '../row.ts';
import { open, tap } from '../steps.ts';

// prettier-ignore
export const rows: Row[] = [
  { name: 'frame/home', state: 'member.home', user: 'master', shows: 'Brightside Cleaning' },
  { name: 'frame/menu', state: 'member.home', user: 'master', shows: 'Supervisor', steps: [to.mainMenu] },
  { name: 'frame/menuOfBids', state: 'member.home', user: 'custom', shows: 'Carpet', steps: [to.mainMenu, tap('Bids')] },
  { name: 'frame/menuOfCleaner', state: 'member.language', user: 'staff', shows: 'Log Out',
    steps: [open('member.language'), tap('Main menu')] },
  { name: 'frame/language', state: 'member.language', user: 'master', shows: 'English' },
  { name: 'frame/languageOfCleaner', state: 'member.language', user: 'staff', shows: 'Spanish' },
  { name: 'frame/contact', state: 'member.contactUs', user: 'master', shows: 'Phone' },
];
