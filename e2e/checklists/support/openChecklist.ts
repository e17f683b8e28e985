import { store } from '../../support/screens.ts';
import { open, type Step } from '../../tour/steps.ts';

interface Opened {
  checklistId: string;
  ticketId?: string;
  allowRead?: boolean;
  allowWrite?: boolean;
}

/** Those of the demo data that tests rely on (`server/demo/checklists/`). */
export const demoChecklist = {
  /** In progress by "staff", 14 of 20 tasks done. */
  practice: { checklistId: '34', ticketId: '704' },
  /** A result with 16 of 20 tasks done. */
  finished: { checklistId: '36', ticketId: '741' },
} as const;

/** Opens a checklist as the way back from another screen does. Below it lies the ticket's list of checklists. */
export const openChecklist =
  (params: Opened): Step =>
  async (phone) => {
    const list = { name: 'member.tickets.checklists.list.checklists', params: {} };
    const areas = { name: 'member.checklists.details.areas', params };
    await store(phone, { history: JSON.stringify([list, areas]) });
    await phone.page.goto('about:blank');
    // Without its photo it goes back at once.
    await open('member.imageView')(phone);
  };
