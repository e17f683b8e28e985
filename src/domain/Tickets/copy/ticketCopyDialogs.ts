/*
 * Opens one and the same name dialog for two jobs, which differ in the title, the name it starts
 * with and the service call that makes the record. The dialog runs that call when the user
 * confirms, and its handle gives the outcome to the opener.
 */
import { inject, Injectable } from '@angular/core';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { TicketService } from '../ticketService';
import { TicketTemplateService } from '../ticketTemplateService';
import type { NameCopyData } from './nameCopy';

/** Ask for a name and make a ticket or a template from a ticket. Both close with the new id or true, or with false. */
@Injectable({ providedIn: 'root' })
export class TicketCopyDialogs {
  private readonly dialogs = inject(DialogOpener);
  private readonly tickets = inject(TicketService);
  private readonly templates = inject(TicketTemplateService);

  openCreateCopyModal({ id, name }: { id: string; name: string }): DialogHandle<string | boolean> {
    return this.open('ticketTemplateCreateCopyModal', {
      title: 'Copy Ticket',
      name,
      // This `name` is what the user typed. It hides the ticket's own, which only fills the field
      // at the start.
      create: (name) => this.tickets.createCopy({ id, name }),
    });
  }

  openMakeTemplateModal(id: string): DialogHandle<string | boolean> {
    return this.open('createTicketTemplateNameModal createFromTicketModal', {
      title: 'Make Template',
      name: '',
      create: (name) => this.templates.createFromTicket({ id, name }),
    });
  }

  private open(windowClass: string, data: NameCopyData): DialogHandle<string | boolean> {
    // The component is imported when a dialog is opened, so this service doesn't pull it in.
    return this.dialogs.open(async () => (await import('./nameCopy')).NameCopy, { windowClass, data });
  }
}
