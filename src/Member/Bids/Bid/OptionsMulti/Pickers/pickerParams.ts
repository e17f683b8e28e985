import type { BidWorktype, BidWorktypeTask, Frequency } from '@/domain/Bids/Records/bidWork';
import type { AreaViewInfo } from '../workOptions';

export interface WorkPickerParams {
  worktypes: BidWorktype[];
  /** Only in the trades whose work has one. */
  frequencies?: Frequency[] | null;
  bidInfo?: AreaViewInfo | null;
}

export interface TaskPickerParams {
  /** With `area` if it is an area's worktype. */
  selectedWork: BidWorktype & { unusedTasks: BidWorktypeTask[]; area?: AreaViewInfo };
}
