import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import type { ChangedItem, TemplateStart } from '@/domain/Tasks/task';

export interface InspectionTemplateFromBid {
  bidId: string;
  buildingTypeId: string;
  customerId: string;
  customerBuildingId: string | null;
  name: string;
}

@Injectable({ providedIn: 'root' })
export class InspectionTemplateService extends Resource<{ id: string }> {
  constructor() {
    // The server expects this path for most of the templates' actions, though the table is in "Janitorial".
    super('Davudorer/InspectionTemplates', ['id']);
  }

  /** Gives the new template's id. */
  readonly createTemplate = this.live<
    { data: InspectionTemplateFromBid; userId: string; userAccessId: string },
    string
  >('createTemplate');
  readonly getInspectionTemplateNamesForBid = this.read<{ bidId: string }, { id: string; name: string }[]>(
    'getInspectionTemplateNamesForBid',
  );
  readonly updateTemplateByItem = this.live<ChangedItem, TemplateStart>('updateTemplateByItem');
}
