import { inject, Injectable, Injector, runInInjectionContext } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { Id } from '@/common/Requests/resource';
import type { LiveResult, SaveResult } from '@/common/Requests/saveResult';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { ChecklistHelperService } from '@/domain/Checklists/checklistHelperService';
import { ChecklistImagesToChecklistAreaService } from '@/domain/Checklists/checklistPartServices';
import { ChecklistOfflineDBService } from '@/domain/Checklists/offline/checklistOfflineDBService';
import { InspectionHistoryService } from '@/domain/Inspections/inspectionHistoryService';
import { InspectionImageService } from '@/domain/Inspections/inspectionImageService';
import { InspectionOfflineDBService } from '@/domain/Inspections/offline/inspectionOfflineDBService';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import type { ItemImage } from '@/domain/Inspections/rating';
import { InspectionInspectImageService } from '@/domain/Inspections/ratingServices';
import type { OfflineEntityStore } from '@/domain/Sync/offlineEntityStore';
import { TicketOfflineDBService } from '@/domain/Tickets/offline/ticketOfflineDBService';
import { TicketStore } from '@/domain/Tickets/offline/ticketStore';
import { TicketHistoryService } from '@/domain/Tickets/ticketHistoryService';
import { TicketImageService } from '@/domain/Tickets/ticketImageService';
import type { ImageRow, RecordImageType } from './galleryImage';
import {
  checklistImageRecords,
  inspectImageRecords,
  inspectionImageRecords,
  ticketImageRecords,
  type ImageOwner,
  type ImageRecords,
} from './imageRecords';
import type { ChecklistData } from './imageScreens';

interface ServerTable {
  liveOnly: { create(record: object, options?: LiveOptions): Promise<LiveResult<{ id: Id }>> };
  remove(id: Id): Promise<SaveResult>;
}

interface ImageTable {
  /** `itemId` is the record's. Gives the new row if it can be found. */
  createFor(itemId: Id, row: ImageRow, options?: LiveOptions): Promise<LiveResult<{ id: Id } | undefined>>;
  remove(id: Id): Promise<SaveResult>;
}

/** All that the galleries and viewers need of one kind of record. */
export interface ImageKind {
  records: ImageRecords;
  images: ImageTable;
  history?: ServerTable;
  store: OfflineEntityStore;
  /** The server's rows of all entries of a record. */
  imageRowsOf?(itemId: Id): Promise<ImageRow[]>;
  /** Puts new rows into the cached answer of `imageRowsOf`. Never fails. */
  addToCache?(itemId: Id, rows: ImageRow[]): Promise<void>;
  /** The record's ids as they are now, for a kind whose records are made offline. */
  locate?(owner: ImageOwner): Promise<ImageOwner>;
  /** Copies a blueprint into its ticket, and gives the copy and the copy's area. */
  copyBlueprint?(blueprint: ChecklistData, options?: LiveOptions): Promise<ChecklistData>;
}

/** The kinds of record whose photos can be added and deleted. A further kind is one more row. */
const kinds: Record<RecordImageType, () => ImageKind> = {
  Tickets: ticketKind,
  Inspections: inspectionKind,
  Inspects: ratedItemKind,
  Checklists: checklistKind,
};

@Injectable({ providedIn: 'root' })
export class ImageKinds {
  private readonly injector = inject(Injector);

  of(type: RecordImageType): ImageKind {
    return runInInjectionContext(this.injector, kinds[type]);
  }
}

function ticketKind(): ImageKind {
  const images = inject(TicketImageService);
  const tickets = inject(TicketStore);
  return {
    records: ticketImageRecords,
    images,
    history: inject(TicketHistoryService),
    store: inject(TicketOfflineDBService),
    imageRowsOf: (id) => images.getImagesForTicket({ ticketId: String(id) }),
    addToCache: (id, rows) => images.addToCache(id, rows),
    locate: (ticket) => tickets.locate(ticket),
  };
}

function inspectionKind(): ImageKind {
  const images = inject(InspectionImageService);
  return {
    records: inspectionImageRecords,
    images,
    history: inject(InspectionHistoryService),
    store: inject(InspectionOfflineDBService),
    imageRowsOf: (id) => images.getImagesForInspection({ inspectionId: String(id) }),
    addToCache: (id, rows) => images.addToCache(id, rows),
  };
}

/** A rated item's photos hang on the item itself. */
function ratedItemKind(): ImageKind {
  const images = inject(InspectionInspectImageService);
  const inspects = inject(InspectStore);
  return {
    records: inspectImageRecords,
    images: {
      // Its reply names the new row.
      createFor: (_, row, options) => images.liveOnly.create(row as Partial<ItemImage>, options),
      remove: (id) => images.remove(id),
    },
    store: inject(InspectionOfflineDBService),
    locate: (item) => inspects.locateItem(item),
  };
}

/** The photos of a checklist hang on its area. */
function checklistKind(): ImageKind {
  const checklists = inject(ChecklistHelperService);
  const user = inject(SignedInUser);
  return {
    records: checklistImageRecords,
    images: inject(ChecklistImagesToChecklistAreaService),
    store: inject(ChecklistOfflineDBService),
    copyBlueprint: async ({ checklist: blueprint, area: itsArea, ticketId }, options) => {
      const { checklist, checklistAreasToChecklist: area } =
        await checklists.createChecklistAndAreaFromBlueprint(
          blueprint,
          itsArea,
          String(ticketId),
          user.userId,
          user.userAccessId,
          options,
        );
      return { checklist, area, ticketId };
    },
  };
}
