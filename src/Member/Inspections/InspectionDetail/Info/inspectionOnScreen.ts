/*
 * Answers the time clock's questions about the inspection by reading the shared screen state and
 * InspectionChanges at the moment of the call, so it keeps no copy that could grow old.
 */
import { inject, Injectable } from '@angular/core';
import type { TaskOnScreen } from '@/domain/TimeClock/taskClock';
import { InspectionScreenState } from '../inspectionScreenState';
import { InspectionChanges } from './inspectionChanges';

/** What the time clock needs of the inspection on show. */
@Injectable()
export class InspectionOnScreen implements TaskOnScreen {
  private readonly state = inject(InspectionScreenState);
  private readonly changes = inject(InspectionChanges);

  readonly taskType = 'Inspection';

  id(): string {
    return this.state.inspection().id;
  }

  /**
   * Either preference may be undefined, the time zone for as long as the info has no value.
   */
  prefs() {
    return {
      timezonePref: this.state.info.value()?.timezonePref,
      workdayPref: this.changes.workdayPref.value() ?? undefined,
    };
  }

  /**
   * An inspection sets no condition for checking out.
   */
  mayCheckOut(): Promise<boolean> {
    return Promise.resolve(true);
  }

  offerCompletion(): Promise<void> {
    return this.changes.offerCompletion();
  }

  reloadTime(): Promise<void> {
    return this.state.time.reload();
  }
}
