/*
 * Checks how changes are laid over lists that were read before them: the areas of a bid, the tasks
 * of an area, and what can still be added to it. The areas and tasks have crossed ids, so that a
 * change matched by the wrong field hits the other record and fails the test.
 */
import { expect, it } from 'vitest';
import type { Change } from '@/common/Requests/changes';
import { areasOf, moduleLookupConst } from '@/wiring/tradeTable';
import type { BidArea } from '../Records/bidArea';
import { offersWithAdd, waitingWorkOf } from './areaAdds';
import { areasWithChange, numbered } from './areaChanges';
import { areaTaskEffects, tasksWithChange } from './taskChanges';

const action = (target: string, fields: Change['fields']): Change => ({
  kind: 'action',
  table: '',
  key: '',
  target,
  fields,
});

const columns = areasOf(moduleLookupConst.moving);
// Each one's id in the catalogue is the other's id in the bid.
const studio = { id: '2', layout_id: '1', description: 'Studio', printOrder: '9.00' };
/**
 * As text, '10.00' comes before '9.00', so a list sorted by text would put the flat first.
 */
const flat = { id: '1', layout_id: '2', description: 'Flat', printOrder: '10.00' };

// The `layout_id` 1 in `deleteLayout` means the bid's own id and removes the flat, not the studio,
// whose catalogue id is 1. A new order changes positions only, so the sent name 'Stale' doesn't
// appear.
it.each<[string, Change['fields'], string[]]>([
  ['renameArea', { id: '1', desc: 'Loft' }, ['Studio', 'Loft']],
  ['deleteLayout', { layout_id: '1' }, ['Studio']],
  ['addLayoutToReport', { layout_id: '1' }, ['Studio', 'Flat']],
  [
    'updateAreaOrder',
    { areas: numbered([{ ...flat, description: 'Stale' }, studio], columns) },
    ['Flat', 'Studio'],
  ],
  ['updateAreaOrder', { areas: numbered([{ id: '77' }], columns) }, ['Studio', 'Flat']],
])('areas after %s %j, applied twice', (target, fields, names) => {
  const apply = (areas: BidArea[]) => areasWithChange(areas, action(target, fields), columns);
  expect(apply(apply([studio, flat])).map((area) => area.description)).toEqual(names);
});

// Each one's link has the id of the other's record.
const dust = { id: '1', usertaskid: '2', taskdesc: 'Dust' };
const mop = { id: '2', usertaskid: '1', taskdesc: 'Mop' };

// An id of 1 means dust for `setTaskDesc` and `deleteTask`, but mop for `updateMinutes`, which
// goes by `usertaskid` although its field is called `id`.
it.each<[string, Change['fields'], object[]]>([
  ['setTaskDesc', { id: '1', taskDesc: 'Wipe' }, [{ ...dust, taskdesc: 'Wipe', isReworded: true }, mop]],
  [
    'setAllTaskDesc',
    { userTaskId: '1', taskDesc: 'Wipe' },
    [dust, { ...mop, taskdesc: 'Wipe', isReworded: true }],
  ],
  ['updateMinutes', { id: '1', minutes: 90 }, [dust, { ...mop, minutes: 90 }]],
  ['deleteTask', { id: '1' }, [mop]],
  ['deleteItemFromArea', { id: '1' }, [dust, mop]],
])('tasks after %s %j', (target, fields, tasks) => {
  expect(tasksWithChange([dust, mop], action(target, fields), areaTaskEffects)).toEqual(tasks);
});

/**
 * The actions name their area by different fields, some inside `data` and one beside it. The
 * custom task has the id 0, which matches none of the offers below, but it still counts as a task
 * that waits.
 */
const adds = [
  action('addTaskAngular', { data: { u_a2b__id: '5', user_tasks__taskid: '1' } }),
  action('addTaskAngular', { data: { u_a2b__id: '6', user_tasks__taskid: '2' } }),
  action('addCustomTaskAngular', { data: { u_a2b__id: '5', taskid: 0 } }),
  action('addItemAngular', { data: { user_itemstoarea__user_areaid: '5', user_itemstoarea__itemid: '9' } }),
  action('addOptionalItem', { data: { user_areaid: '5', itemid: '8' } }),
  action('resetUserFreq', { user_areaid: '6' }),
];

it('takes an added task out of the offers of its own area only', () => {
  const offers = [{ taskid: '1' }, { taskid: '2' }];
  const left = adds.reduce((all, change) => offersWithAdd(all, change, 'taskid', '5'), offers);
  expect(left).toEqual([{ taskid: '2' }]);
});

it('counts what waits for each area', () => {
  expect(waitingWorkOf(adds, '5')).toEqual({ tasks: 2, items: 2, hasNewFrequency: false });
  expect(waitingWorkOf(adds, '6')).toEqual({ tasks: 1, items: 0, hasNewFrequency: true });
});
