/*
 * Collects the names of an inspection's changed fields in a signal that others can only read.
 * Names come in through add(), or from an app-wide event when staff are assigned.
 */
import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import { sameText } from '@/common/Utils/sameText';
import { InspectionScreenState } from './inspectionScreenState';

/** The fields that were changed since the screen was opened: its template's next inspections may take them over. */
@Injectable()
export class ChangedKeys {
  private readonly inspection = inject(InspectionScreenState).inspection;
  private readonly changed = signal<readonly string[]>([]);
  readonly keys = this.changed.asReadonly();

  constructor() {
    const addStaff = ({ assignedId, assignedType }: { assignedId: string; assignedType: string }) => {
      // An event for another type of record or another inspection is passed over. The id is read
      // when the event comes, not when the listener is set up.
      const isOwn = assignedType === 'Inspection' && sameText(assignedId, this.inspection().id);
      if (isOwn) this.add(['assignedEmployees']);
    };
    inject(AppEvents).on('assignedEmployeesUpdated', addStaff, inject(DestroyRef));
  }

  add(keys: readonly string[]): void {
    // A name is listed once, at its first place: ['a'] and then ['b', 'a'] give ['a', 'b'].
    this.changed.update((all) => [...new Set([...all, ...keys])]);
  }
}
