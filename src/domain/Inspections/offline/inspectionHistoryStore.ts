/*
 * Puts the server's history service and the phone's table of waiting entries behind one set of
 * calls. A read hands `TimeLineReader` both sources. An add builds one entry and gives
 * `CreateOrKeep` two ways to store it, a live request or a local row, and the result carries `id`
 * or `localHistoryId` to match. A removal goes by these ids, so callers pass them back as they got
 * them.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { dataOrThrow, resultOf, type LiveResult, type SaveResult } from '@/common/Requests/saveResult';
import { CreateOrKeep } from '@/domain/Sync/createOrKeep';
import { TimeLineReader } from '@/domain/Tasks/timeLine/timeLineReader';
import {
  asShownEntry,
  newInspectionEntry,
  type InspectionEntry,
  type InspectionEntryContent,
} from '../inspectionEntry';
import { InspectionHistoryService } from '../inspectionHistoryService';
import { InspectionImageService } from '../inspectionImageService';
import { InspectionOfflineDBService } from './inspectionOfflineDBService';

/** Reads and writes an inspection's time line wherever its entries live, so that no screen has to choose. */
@Injectable({ providedIn: 'root' })
export class InspectionHistoryStore {
  private readonly entries = inject(InspectionHistoryService);
  private readonly imageRows = inject(InspectionImageService);
  private readonly timeLines = inject(TimeLineReader);
  private readonly offline = inject(InspectionOfflineDBService);
  private readonly creation = inject(CreateOrKeep);
  private readonly user = inject(SignedInUser);

  /** The server's entries and those that wait, as `TimeLineReader` reads them. */
  load(
    inspectionId: string,
    showFirst?: (entries: InspectionEntry[]) => void,
    shown?: InspectionEntry[],
  ): Promise<InspectionEntry[]> {
    return this.timeLines.read(
      { id: inspectionId },
      {
        images: 'Inspections',
        stored: (id) => this.stored(id),
        waiting: () => this.offline.getHistory(inspectionId),
      },
      showFirst,
      shown,
    );
  }

  /** Gives the entry as it is shown, with its `id` or its `localHistoryId`. Safe to repeat after a failure. */
  add(inspectionId: string, content: InspectionEntryContent): Promise<LiveResult<InspectionEntry>> {
    return resultOf(() => {
      const author = this.user.record;
      const entry = newInspectionEntry(inspectionId, author, content);
      return this.creation.run<InspectionEntry>({
        table: 'Janitorial/InspectionHistory',
        content: { inspectionId, ...content },
        // A failed create has to throw here, which `dataOrThrow` sees to, because the shown entry
        // needs the new `id`.
        send: async (key) => {
          const { id } = dataOrThrow(await this.entries.liveOnly.create(entry, { key }));
          return { ...asShownEntry(entry, author), id: String(id) };
        },
        // The row takes the request key along, which ties it to the create that was begun under
        // that key.
        keep: async (requestKey) => ({
          ...asShownEntry(entry, author),
          localHistoryId: await this.offline.saveHistory(entry, { requestKey }),
        }),
      });
    });
  }

  async remove({ id, localHistoryId }: Pick<InspectionEntry, 'id' | 'localHistoryId'>): Promise<SaveResult> {
    // The local id decides: an entry that has one is deleted from the phone, even if `id` is set
    // as well.
    if (!localHistoryId) return this.entries.remove(id ?? '');
    return resultOf(() => this.offline.deleteHistory(localHistoryId));
  }

  private async stored(inspectionId: string) {
    // The two reads run side by side. If either fails, the whole read fails, so entries don't come
    // back as if they had no photos.
    const [entries, images] = await Promise.all([
      this.entries.getHistoryByInspectionId({ inspectionId }),
      this.imageRows.getImagesForInspection({ inspectionId }),
    ]);
    return { entries, images };
  }
}
