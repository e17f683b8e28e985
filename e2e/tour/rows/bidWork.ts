import { bid, demoBids } from '../bidRoutes.ts';
import type { Row } from '../row.ts';
import { fill, inTurn, tap, type Step } from '../steps.ts';

const row = (name: string, screen: string, shows: string, ...steps: Step[]): Row => ({
  name: `bids/${name}`,
  state: `member.bids.bid.${screen}`,
  user: 'master',
  shows,
  steps,
});

const panes = bid(demoBids.window, 'panes');
const uncounted = bid({ trade: 'Window', id: '514' }, 'panes');
const form = inTurn(panes, tap('Go to'), tap(/^form/i));
const counts = fill({ '1st Floor, Standard, Panes': '24', '1st Floor, Standard, Screens': '12' });

export const rows: Row[] = [
  row('panes-tab', 'panes', 'Stair window', panes),
  row('panes-chooser', 'panes', 'Enter Pane Counts', uncounted),
  row('panes-line', 'panesCount', 'Delete', panes, tap(/^French pane/)),
  row('panes-form', 'panesForm', 'Screens', form),
  row('panes-notes', 'panesNotes', 'Save', form, tap('Notes')),
  row('panes-express', 'expressPanes', '2nd Floor', uncounted, tap('Express'), counts),
];
