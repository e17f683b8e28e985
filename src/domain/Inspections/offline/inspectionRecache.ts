/*
 * Renews the stored answers about inspections by asking the services for them again. Ids of
 * changed inspections gather in one `TouchedRecords`; `recacheInspections` runs eight reads for an
 * id taken from it and drops the answers, since only the reading matters here. `cacheQueries`
 * works apart from those ids and reads what belongs to the user. An id has to be noted before
 * `recacheInspections` runs for that run to take it in.
 */
import { inject, Injectable } from '@angular/core';
import { UsersService } from '@/common/Account/usersService';
import { TouchedRecords } from '@/domain/Sync/touchedRecords';
import { InspectionHistoryService } from '../inspectionHistoryService';
import { InspectionImageService } from '../inspectionImageService';
import { InspectionService } from '../inspectionService';
import { InspectionSignaturesService } from '../inspectionSignaturesService';
import {
  InspectionInspectImageService,
  InspectionInspectService,
  InspectionInspectToItemService,
  InspectionRatingLevelsService,
} from '../ratingServices';

/** Reads what the inspection screens need offline; the answers are kept by themselves. */
@Injectable({ providedIn: 'root' })
export class InspectionRecache {
  private readonly inspections = inject(InspectionService);
  private readonly inspects = inject(InspectionInspectService);
  private readonly items = inject(InspectionInspectToItemService);
  private readonly levels = inject(InspectionRatingLevelsService);
  private readonly itemImages = inject(InspectionInspectImageService);
  private readonly historyImages = inject(InspectionImageService);
  private readonly history = inject(InspectionHistoryService);
  private readonly signatures = inject(InspectionSignaturesService);
  private readonly users = inject(UsersService);
  private readonly updatedInspections = new TouchedRecords();

  storeUpdatedInspection(id: string): void {
    this.updatedInspections.add(id);
  }

  /** Fails when a read does; what is left waits for the next sync. */
  recacheInspections(): Promise<void> {
    // The eight reads of an inspection start together, and one that fails rejects them as a whole,
    // so an inspection counts as read only when all eight have answered.
    return this.updatedInspections.readAgain((inspectionId) =>
      Promise.all([
        this.inspections.getInspectionById(this.inspections.keyOf(inspectionId)),
        this.inspects.getInspectsByInspectionId({ inspectionId }),
        this.items.getInspectItemsByInspectionId({ inspectionId }),
        this.levels.getRatingLevelsByInspectionId({ inspectionId }),
        this.itemImages.getImagesByInspectionId({ inspectionId }),
        this.historyImages.getImagesForInspection({ inspectionId }),
        this.history.getHistoryByInspectionId({ inspectionId }),
        this.signatures.getSignatureByInspectionId({ inspectionId }),
      ]),
    );
  }

  async cacheQueries(): Promise<void> {
    // Neither read waits for the other; when one fails the call fails, though the other still runs
    // to its end.
    await Promise.all([
      this.users.getInspectionsDatePref(),
      this.inspections.getInspectionsByUser(this.inspections.asker()),
    ]);
  }
}
