import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import type { ChangedItem, TemplateStart } from '@/domain/Tasks/task';

@Injectable({ providedIn: 'root' })
export class InspectionTemplateService extends Resource<{ id: string }> {
  constructor() {
    // The server expects this path for most of the templates' actions, though the table is in "Janitorial".
    super('Davudorer/InspectionTemplates', ['id']);
  }

  readonly updateTemplateByItem = this.live<ChangedItem, TemplateStart>('updateTemplateByItem');
}
