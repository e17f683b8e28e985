/*
 * Builds the tree of areas, inspects, items and images that an inspection's ticket shows. Four
 * flat lists are read at the same time, then joined from the innermost level outwards, each row
 * going under its parent by the parent's id.
 */
import { inject, Injectable } from '@angular/core';
import { byPrintOrder, joinRows } from '@/common/Lists/joinRows';
import {
  InspectionAreasService,
  InspectionInspectImageService,
  InspectionInspectService,
  InspectionInspectToItemService,
  type DeficientItem as ItemRow,
  type InspectionTicketArea,
} from './ratingServices';
import type { Inspect, ItemImage } from './rating';

export type DeficientItem = ItemRow & { images: ItemImage[] };
export type DeficientInspect = Inspect & { id: string; inspectItems: DeficientItem[] };
export type DeficientArea = InspectionTicketArea & { inspects: DeficientInspect[] };

/** The work of an inspection's ticket: the deficient areas, their inspects, and the items rated in these. */
@Injectable({ providedIn: 'root' })
export class Deficiencies {
  private readonly areas = inject(InspectionAreasService);
  private readonly inspects = inject(InspectionInspectService);
  private readonly items = inject(InspectionInspectToItemService);
  private readonly images = inject(InspectionInspectImageService);

  async getInspectionTicketAreas(ticketId: string, inspectionId: string): Promise<DeficientArea[]> {
    // The reads don't depend on each other. If one fails, the whole call fails, so no tree comes
    // back with a level missing.
    const [areas, inspects, items, images] = await Promise.all([
      this.areas.getAreasForInspectionTicket({ ticketId }),
      this.inspects.getDeficientInspectsByInspectionId({ inspectionId }),
      this.items.getDeficientItemsByInspectionId({ inspectionId }),
      this.images.getImagesForDeficientItems({ inspectionId }),
    ]);
    // Items must have their images before they are put into inspects, and inspects their items
    // before they go into areas. The last argument names the column in the child row that holds
    // its parent's id.
    const withImages = joinRows(byPrintOrder(items), 'images', images, 'inspectToItemId');
    const withItems = joinRows(inspects, 'inspectItems', withImages, 'inspectId');
    return joinRows(byPrintOrder(areas), 'inspects', withItems, 'inspectionAreaId');
  }
}
