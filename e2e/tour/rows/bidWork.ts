/*
 * Lists the screens for counting window panes and for the work and tasks of a whole building or
 * one area. The pane rows use a bid with counts and one without, as only the latter offers the
 * chooser. The work rows start from the carpet bid's total and open its editors without saving.
 */
import { tasksLoaded } from '../../bids/support/worktypes.ts';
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
/**
 * Bid 514 has no pane counts yet, so it opens on the chooser, where "Express" is offered.
 */
const uncounted = bid({ trade: 'Window', id: '514' }, 'panes');
/**
 * The pattern ignores case and fits a menu entry that begins with "form".
 */
const form = inTurn(panes, tap('Go to'), tap(/^form/i));
/**
 * Each label names floor, pane type and column. The numbers are typed in but not saved, so the bid
 * stays uncounted for the chooser row.
 */
const counts = fill({ '1st Floor, Standard, Panes': '24', '1st Floor, Standard, Screens': '12' });
const options = bid(demoBids.carpet, 'areasOptionsMulti.total');
/**
 * tasksLoaded stands before the tap, so that the picker opens with its tasks there. The row
 * "work-area" waits again after it switches to another area.
 */
const picker = inTurn(options, tasksLoaded, tap('Add Task'));

export const rows: Row[] = [
  row('panes-tab', 'panes', 'Stair window', panes),
  row('panes-chooser', 'panes', 'Enter Pane Counts', uncounted),
  row('panes-line', 'panesCount', 'Delete', panes, tap(/^French pane/)),
  row('panes-form', 'panesForm', 'Screens', form),
  row('panes-notes', 'panesNotes', 'Save', form, tap('Notes')),
  row('panes-express', 'expressPanes', '2nd Floor', uncounted, tap('Express'), counts),
  row('work-building', 'areasOptionsMulti.total', 'Treat, blot and rinse', options),
  row('work-window', 'areasOptionsMulti.total', 'Dry edges', bid(demoBids.window, 'areasOptionsMulti.total')),
  row(
    'work-area',
    'areasOptionsMulti.total',
    'No carpet flooring entered',
    options,
    tap('Area'),
    tap(/^Restrooms/),
    tasksLoaded,
  ),
  row('work-editor', 'areasOptionsMulti.total', 'Delete', options, tap(/^Hot Water/)),
  row('work-add', 'areasOptionsMulti.work', 'Select frequency...', options, tap('Add Work')),
  row('work-tasks', 'areasOptionsMulti.task', 'Groom the pile', picker),
  row('work-new-task', 'areasOptionsMulti.newTask', 'Save in Settings', picker, tap('+ New Task')),
];
