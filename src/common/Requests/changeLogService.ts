/*
 * Binds the server's `Janitorial/ChangeLog` table, with `id` as its known field, to the inherited
 * calls and adds one action.
 */
import { Injectable } from '@angular/core';
import { adds } from '@/common/Requests/subject';
import { Resource } from './resource';

/** No screen uses it. */
@Injectable({ providedIn: 'root' })
export class ChangeLogService extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/ChangeLog', ['id']);
  }

  readonly insertChange = this.write<object>('insertChange', adds);
}
