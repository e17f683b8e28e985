import type { ChecklistKind, ShownChecklist } from '@/domain/Checklists/checklist';

/** One of the three lists, which share their screen. All that differs between them is here. */
export interface ChecklistTab {
  kind: ChecklistKind;
  label: string;
  /** The last part of the names of its states. */
  state: 'checklists' | 'inProgress' | 'results';
  /** In the server's words. */
  sortValues: string[];
  offlineOrder: readonly ('id' | '-displayDate' | '-dateStarted' | '-dateStartedTZ')[];
  searchKeys: readonly (keyof ShownChecklist)[];
}

const placeKeys = ['checklistName', 'customerName', 'buildingname'] as const;
const workKeys = [...placeKeys, 'firstName', 'lastName', 'ticketNumber'] as const;
const latestFirst = ['displayDate DESC', 'dateStartedTZ DESC'];

export const checklistTabs: readonly ChecklistTab[] = [
  {
    kind: 'blueprint',
    label: 'Checklists',
    state: 'checklists',
    sortValues: ['checklistName ASC'],
    offlineOrder: ['id'],
    searchKeys: placeKeys,
  },
  {
    kind: 'inProgress',
    label: 'In Progress',
    state: 'inProgress',
    sortValues: latestFirst,
    offlineOrder: ['-displayDate', '-dateStarted'],
    searchKeys: workKeys,
  },
  {
    kind: 'result',
    label: 'Completed',
    state: 'results',
    sortValues: latestFirst,
    offlineOrder: ['-displayDate', '-dateStartedTZ'],
    searchKeys: workKeys,
  },
];

/** The tab of a state of the lists. */
export const tabOf = (stateName = ''): ChecklistTab =>
  checklistTabs.find(({ state }) => stateName.endsWith(`.${state}`)) ?? checklistTabs[0];
