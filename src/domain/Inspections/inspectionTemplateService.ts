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

/** A row of the list that a new inspection is made from. */
export interface InspectionTemplateRow {
  id: string;
  name: string;
  isInternal: string | null;
  scheduled: string | null;
  /** The recurrence as text. */
  frequency: string | null;
}

@Injectable({ providedIn: 'root' })
export class InspectionTemplateService extends Resource<{ id: string }> {
  constructor() {
    // The server expects this path for most of the templates' actions, though the table is in "Janitorial".
    super('Davudorer/InspectionTemplates', ['id']);
  }

  /** A page of those at a customer's own address, or at the further building that `id` then names. */
  readonly getInspectionTemplatesByCustomerAndRowNum = this.read<
    { id: string; isSecondaryBuilding: boolean; start: number; total: number },
    InspectionTemplateRow[]
  >('getInspectionTemplatesByCustomerAndRowNum');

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
