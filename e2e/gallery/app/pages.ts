import type { LoadScreen } from '@/wiring/states/screen';

/** The gallery's pages by their address. */
export const pages: Record<string, LoadScreen> = {
  dialogs: async () => (await import('./pages/dialogsPage')).DialogsPage,
  displays: async () => (await import('./pages/displaysPage')).DisplaysPage,
  fields: async () => (await import('./pages/fieldsPage')).FieldsPage,
  groupedList: async () => (await import('./pages/groupedListPage')).GroupedListPage,
  header: async () => (await import('./pages/headerPage')).HeaderPage,
  pagedList: async () => (await import('./pages/pagedListPage')).PagedListPage,
  rowControls: async () => (await import('./pages/rowControlsPage')).RowControlsPage,
  rowList: async () => (await import('./pages/rowListPage')).RowListPage,
  select: async () => (await import('./pages/selectPage')).SelectPage,
};
