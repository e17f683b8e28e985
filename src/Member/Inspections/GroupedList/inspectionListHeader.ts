import { ChangeDetectionStrategy, Component } from '@angular/core';
import { GroupedTaskList } from '@/domain/Tasks/lists/groupedTaskList';
import { TaskListKind } from '@/domain/Tasks/lists/taskListKind';
import { InspectionListKind } from '../List/inspectionListKind';

/** All inspections under status headers. Nothing links to it: it opens by its URL. */
@Component({
  selector: 'sv-inspection-list-header',
  template: '<sv-grouped-task-list />',
  styles: ':host { display: flex; flex: 1 1 0; min-height: 0; }',
  imports: [GroupedTaskList],
  providers: [{ provide: TaskListKind, useClass: InspectionListKind }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionListHeaderController {}
