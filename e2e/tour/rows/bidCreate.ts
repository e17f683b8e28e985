/*
 * Lists the screens where a new bid is created, copied or imported, for different trades. Each row
 * first starts in its trade, then opens the screen, and last makes the choices that bring up the
 * fields to be shown.
 */
import { tick, pick, startIn } from '../../bids/support/newBids.ts';
import type { Row } from '../row.ts';
import { open, tap, type Step } from '../steps.ts';

/**
 * startIn comes before open, and the row's own steps come after both, so those can assume that the
 * screen is open.
 */
const row = (name: string, screen: string, trade: string, shows: string, ...steps: Step[]): Row => ({
  name: `bids/new-${name}`,
  state: `member.bids.${screen}`,
  user: 'master',
  shows,
  steps: [startIn(trade), open(`member.bids.${screen}`), ...steps],
});

const create = (name: string, trade: string, shows: string, ...steps: Step[]) =>
  row(name, 'create.create', trade, shows, ...steps);

/**
 * Gives two steps as an array, to be spread into a row. The moving row does so twice, after
 * choosing the type, to show two layouts.
 */
const addLayout = (name: string) => [pick('Layout', name), tap('Add')];

/**
 * The row "messages" taps "Create" with nothing filled in, to get the message about what is still
 * to be selected.
 */
export const rows: Row[] = [
  create('janitorial', 'Janitorial', 'Frequency'),
  create('maid', 'Maid', 'Bi-Weekly', tick('Maid Service')),
  create('tile', 'Tile', 'Include Sealing', tick('Ceramic Tile & Grout')),
  create('window', 'Window', 'Select frequency...', tick('Screens')),
  create(
    'moving',
    'Moving',
    'Studio',
    pick('Type', 'Apartment'),
    ...addLayout('Studio'),
    ...addLayout('2 Bed / 1 Bath'),
  ),
  create('construction', 'Construction', 'Rough Clean'),
  create('help', 'Construction', 'i.e. detailed cleaning', tap('Help: Final Clean')),
  create('messages', 'Maid', 'Select Baths', tap('Create')),
  row('copy', 'create.copy', 'Janitorial', 'Old annex', pick('Existing', 'Old annex')),
  row(
    'import',
    'import.import',
    'Carpet',
    'Main Street nightly',
    pick('Import From', 'Janitorial'),
    pick('Existing', 'Main Street nightly'),
    tick('Encapsulation'),
  ),
];
