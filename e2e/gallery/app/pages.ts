/*
 * Maps each page name to a function that imports the page's module on demand and resolves to its
 * component class. The startup code uses a key three times, as state name, as URL and as link
 * text, so renaming one changes the page's address.
 */
import type { LoadScreen } from '@/wiring/states/screen';

/** The gallery's pages by their URL. */
export const pages: Record<string, LoadScreen> = {
  // `import()` resolves to the whole module, so the class is picked out by its export name. An
  // entry added here also shows up in the contents, in this order.
  choices: async () => (await import('./pages/choicesPage')).ChoicesPage,
  dialogs: async () => (await import('./pages/dialogsPage')).DialogsPage,
  displays: async () => (await import('./pages/displaysPage')).DisplaysPage,
  emailDialogs: async () => (await import('./pages/emailDialogsPage')).EmailDialogsPage,
  fields: async () => (await import('./pages/fieldsPage')).FieldsPage,
  groupedList: async () => (await import('./pages/groupedListPage')).GroupedListPage,
  header: async () => (await import('./pages/headerPage')).HeaderPage,
  pagedList: async () => (await import('./pages/pagedListPage')).PagedListPage,
  pinchZoom: async () => (await import('./pages/pinchZoomPage')).PinchZoomPage,
  rowControls: async () => (await import('./pages/rowControlsPage')).RowControlsPage,
  rowList: async () => (await import('./pages/rowListPage')).RowListPage,
  schedule: async () => (await import('./pages/schedulePage')).SchedulePage,
  select: async () => (await import('./pages/selectPage')).SelectPage,
  sortableList: async () => (await import('./pages/sortableListPage')).SortableListPage,
  taskDialogs: async () => (await import('./pages/taskDialogsPage')).TaskDialogsPage,
};
