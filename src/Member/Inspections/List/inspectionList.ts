import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PagedTaskList } from '@/domain/Tasks/lists/pagedTaskList';
import { TaskListKind } from '@/domain/Tasks/lists/taskListKind';
import { InspectionListKind } from './inspectionListKind';

/** All inspections, or on a customer's tab that customer's. */
@Component({
  selector: 'sv-inspection-list',
  template: '<sv-paged-task-list />',
  styles: ':host { display: flex; flex: 1 1 0; min-height: 0; }',
  imports: [PagedTaskList],
  providers: [{ provide: TaskListKind, useClass: InspectionListKind }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionListController {}
