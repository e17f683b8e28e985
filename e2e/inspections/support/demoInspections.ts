import { store } from '../../support/screens.ts';
import { open, type Step } from '../../tour/steps.ts';

/** The ids of the demo inspections that tests rely on (`server/demo/inspections/`). */
export const demoInspection = {
  /** In two days at the customer's own building; nothing rated. */
  monthly: '1',
  /** Completed, with deficiencies and the ticket 709. */
  quarterly: '2',
  /** Today, with two of its areas rated. */
  showroom: '4',
  /** Today at any time; nothing rated. */
  restrooms: '5',
  skipped: '24',
} as const;

type Tab = 'info' | 'areas' | 'signature' | 'history' | 'time';

/** Opens an inspection as the way back from a page of the web site does. Not from within another inspection. */
export const openInspection =
  (id: string, tab: Tab = 'info'): Step =>
  async (phone) => {
    await store(phone, { inspViewAttachId: id });
    await open(`member.inspections.detail.${tab}`)(phone);
    await phone.page.getByRole('navigation', { name: 'Tabs' }).waitFor();
  };
