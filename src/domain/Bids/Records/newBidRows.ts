import type { Numeric } from './wire';

/** A bid that may be copied. Janitorial ones have `reportid` and `reportname`, the others `id` and `reportName`. */
export interface CopySource {
  id?: string;
  reportName?: string;
  reportid?: string;
  reportname?: string;
}

/** A worktype that a new bid may have. */
export interface OfferedWorktype {
  id: string;
  description: string;
  parent_id?: string | null;
  /** The number of its fields in an import request. */
  indexNum?: Numeric | null;
}

export interface OfferedDisinfecting {
  DisinfectWorktype__id: string;
  DisinfectWorktype__description: string;
}
