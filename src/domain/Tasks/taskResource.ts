import { Resource } from '@/common/Requests/resource';
import type { Asker, BlockingItems, DeleteDate, ScheduleInfo, TemplateStart } from './task';

type OfTemplate = Asker & { templateId: string };

/** The scheduling actions that the tables of tickets and inspections have in common. */
export abstract class TaskResource<T extends object> extends Resource<T> {
  readonly getScheduleInfo = this.read<{ id: string; userAccessId: string }, ScheduleInfo[]>(
    'getScheduleInfo',
  );
  /** The days between which a generated task may be moved. */
  readonly getMinMaxScheduledDates = this.read<
    OfTemplate & { id: string },
    { minDate: string | null; maxDate: string | null }
  >('getMinMaxScheduledDates');
  readonly updateByTemplate = this.live<
    OfTemplate & { keys: string[]; dateType: string | null; returnData: TemplateStart | null }
  >('updateByTemplate');
  /** Changes nothing, but an answer from the cache would be no check. */
  readonly checkDeleteScheduled = this.live<OfTemplate & { deleteDate: DeleteDate }, BlockingItems | null>(
    'checkDeleteScheduled',
  );
  readonly deleteScheduled = this.live<OfTemplate & { deleteDate: DeleteDate['type'] }>('deleteScheduled');
}
