/*
 * Lists the screens where the tasks, items and other settings of a bid's areas are viewed and
 * added. The shared ways at the top each open a demo bid and go as far as several rows need, and a
 * row adds its last taps to one of them. The rows open forms and questions but leave the demo bids
 * as they are, so their order doesn't matter. The one row that saves has its request answered by
 * the test itself.
 */
import { bid, demoBids } from '../bidRoutes.ts';
import type { Row } from '../row.ts';
import { inTurn, see, tap, type Step } from '../steps.ts';

/**
 * The screen is where the steps end, which need not be where they begin: the row "tasks" opens
 * areasOptionsJan, taps "Restrooms" and ends on optionsViewJan.tasks. Its full name is
 * "bids/area-options-tasks".
 */
const row = (name: string, screen: string, shows: string, ...steps: Step[]): Row => ({
  name: `bids/area-options-${name}`,
  state: `member.bids.bid.${screen}`,
  user: 'master',
  shows,
  steps,
});

const list = bid(demoBids.janitorial, 'areasOptionsJan');
/**
 * Goes through "Change" first, and each row that uses it then picks what to add.
 */
const adding = inTurn(list, tap('Change'), tap('Add'));
const restrooms = inTurn(list, tap('Restrooms'));
const stairs = inTurn(list, tap('Stairwells'));
/**
 * A moving bid has layouts in place of areas, yet it uses the same screens as the janitorial one.
 */
const layout = inTurn(bid(demoBids.moving, 'areasOptionsJan'), tap('1 Bed / 1 Bath'));
const areaTab = bid(demoBids.carpet, 'areasOptionsMulti.area');
/**
 * Bid 503 is written out here because its row needs a bid whose areas have no measurements.
 */
const unmeasured = bid({ trade: 'Janitorial', id: '503' }, 'areasOptionsJan');
/**
 * Used after "Add". The row then looks for "mins" before it goes on, so that it taps the task
 * field of the custom form.
 */
const toCustom: Step = ({ page }) => page.getByRole('radio', { name: 'Custom' }).click();
// The question comes after the task's frequency has gone out, which would change the demo data.
const keepFrequency: Step = ({ page }) =>
  page.route(/updateFrequency/, (route) => route.fulfill({ json: { data: null } }), { times: 1 });

/**
 * In the row "scope", keepFrequency must stand before tap('Save'), since a route catches only
 * requests made after it is set. It answers one request and then steps aside.
 */
export const rows: Row[] = [
  row('list', 'areasOptionsJan', 'Other Requirements', list),
  row('change', 'areasOptionsJan', 'Other Requirements', list, tap('Change')),
  row('add', 'areasOptionsJan', 'Add Day Porter', adding, tap(/^Area:/), tap('Storage', 'option')),
  row('porter', 'areasOptionsJan', 'Hrs/day', adding, tap('Add Day Porter')),
  row('tab', 'areasOptionsMulti.area', 'Hallways', areaTab),
  row('tasks', 'optionsViewJan.tasks', 'Mop floors with disinfectant', restrooms),
  row('task', 'optionsViewJan.tasks', 'Time', stairs, tap(/^Wipe handrails/)),
  row(
    'scope',
    'optionsViewJan.tasks',
    'This Area Only',
    restrooms,
    tap(/^Spot clean/),
    keepFrequency,
    tap('Save'),
  ),
  row('unmeasured', 'optionsViewJan.tasks', 'No measurements entered', unmeasured, tap('Restrooms')),
  row('layout', 'optionsViewJan.tasks', 'Vacuum and mop all floors', layout),
  row('items', 'optionsViewJan.items', 'Descale bowls', restrooms, tap('Items')),
  row('item', 'optionsViewJan.items', 'Quantity', restrooms, tap('Items'), tap(/^Toilets/)),
  row('other', 'optionsViewJan.other', 'Average', restrooms, tap('Other')),
  row('add-task', 'areasAddTask', 'Select task...', restrooms, tap('Add')),
  row('add-layout-tasks', 'areasAddTask', 'Wash blinds', layout, tap('Add Task')),
  row(
    'add-custom',
    'areasAddCustomTask',
    'Save to Custom Tasks',
    restrooms,
    tap('Add'),
    toCustom,
    see('mins'),
    tap(/^Task:/),
    tap('+ New Task', 'option'),
  ),
  row('add-item', 'areasAddItem', 'Select item...', restrooms, tap('Items'), see('Toilets'), tap('Add')),
];
