import type { Change } from '@/common/Requests/changes';

/** What a write adds to a janitorial area or to a layout. */
interface AreaAdd {
  kind: 'task' | 'item';
  areaId: string;
  /** Of the offer that was chosen. Undefined for a typed task. */
  offerId?: string;
}

/** For each action: what it adds, and the names under which it sends the area and the offer. */
const adds: Record<string, [kind: AreaAdd['kind'], area: string, offer?: string] | undefined> = {
  addTaskAngular: ['task', 'u_a2b__id', 'user_tasks__taskid'],
  addCustomTaskAngular: ['task', 'u_a2b__id', 'usertaskid'],
  saveCustomTaskAngular: ['task', 'u_a2b__id'],
  insertTask: ['task', 'reportLayoutId', 'taskId'],
  insertCustomTask: ['task', 'reportLayoutId'],
  addItemAngular: ['item', 'user_itemstoarea__user_areaid', 'user_itemstoarea__itemid'],
  addOptionalItem: ['item', 'user_areaid', 'itemid'],
};

export function addOf({ target, fields }: Change): AreaAdd | undefined {
  const add = adds[target];
  if (!add) return undefined;
  const [kind, area, offer = ''] = add;
  const sent = (fields['data'] ?? fields) as Record<string, string | number | undefined>;
  return { kind, areaId: String(sent[area]), offerId: sent[offer]?.toString() };
}

/** An area's offers without the one that a write has added to it. */
export function offersWithAdd<Offer>(
  offers: Offer[],
  change: Change,
  key: keyof Offer,
  areaId: unknown,
): Offer[] {
  const add = addOf(change);
  if (add?.areaId !== String(areaId)) return offers;
  return offers.filter((offer) => String(offer[key]) !== add.offerId);
}

/** What an area's lists can't show before the server has worked it out. */
export interface WaitingWork {
  tasks: number;
  items: number;
  hasNewFrequency: boolean;
}

export function waitingWorkOf(changes: readonly Change[], areaId: string): WaitingWork {
  const added = changes.map(addOf).filter((add) => add?.areaId === areaId);
  const count = (kind: AreaAdd['kind']) => added.filter((add) => add?.kind === kind).length;
  const isReset = ({ target, fields }: Change) =>
    target === 'resetUserFreq' && fields['user_areaid'] === areaId;
  return { tasks: count('task'), items: count('item'), hasNewFrequency: changes.some(isReset) };
}
