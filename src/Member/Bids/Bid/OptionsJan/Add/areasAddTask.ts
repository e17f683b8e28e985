/*
 * Shows the standard task form for a janitorial area and the layout form for any other. AddToArea
 * is provided here, so the form shown can inject the same instance.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AddLayoutTasks } from './addLayoutTasks';
import { AddStandardTask } from './addStandardTask';
import { AddToArea } from './addToArea';

@Component({
  selector: 'sv-areas-add-task',
  template: `
    @if (area.isJanitorial) {
      <sv-add-standard-task />
    } @else {
      <sv-add-layout-tasks />
    }
  `,
  imports: [AddLayoutTasks, AddStandardTask],
  providers: [AddToArea],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AreasAddTaskController {
  protected readonly area = inject(AddToArea).area;
}
