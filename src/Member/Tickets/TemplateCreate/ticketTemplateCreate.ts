/*
 * Wraps the shared creation screen with the kind fixed to `ticket`, and holds no state of its own.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TemplateCreate } from './templateCreate';

@Component({
  selector: 'sv-ticket-template-create',
  template: '<sv-template-create kind="ticket" />',
  imports: [TemplateCreate],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketTemplateCreateController {}
