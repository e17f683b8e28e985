import { open, type Step } from '../../tour/steps.ts';

/** The ids of the demo inspections that tests rely on. */
export const demoInspection = {
  /** Open, its first two areas rated, with notes and a photo. */
  showroom: '4',
  /** Open and not started: four areas. */
  practice: '3',
  /** Completed, with something deficient. */
  gym: '15',
  skipped: '24',
} as const;

type Tab = 'info' | 'areas' | 'signature' | 'history' | 'time';

/** Opens an inspection as the way back from a page of the web site does. Not from within another inspection. */
export const openInspection =
  (id: string, tab: Tab = 'info'): Step =>
  async (phone) => {
    await phone.page.evaluate((id) => localStorage.setItem('inspViewAttachId', id), id);
    await open(`member.inspections.detail.${tab}`)(phone);
    await phone.page.getByRole('navigation', { name: 'Tabs' }).waitFor();
  };
