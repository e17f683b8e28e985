import { store } from '../../support/screens.ts';
import { open, type Step } from '../../tour/steps.ts';

interface Opened {
  checklistId: string;
  ticketId?: string;
  allowRead?: boolean;
  allowWrite?: boolean;
}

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
