/*
 * Gives the shared template form a route component of its own, with the kind fixed to inspection.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TemplateCreate } from './templateCreate';

@Component({
  selector: 'sv-inspection-template-create',
  template: '<sv-template-create kind="inspection" />',
  imports: [TemplateCreate],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionTemplateCreateController {}
