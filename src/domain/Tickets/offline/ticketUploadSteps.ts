/*
 * Turns rows of the three ticket tables into server calls, for the upload code that runs these
 * steps. Tickets and entries pass through `ticketOf` or `entryOf` to `TicketWrites`, while photos
 * go straight to the image service. Entries and photos first ask the server for their parent, so a
 * parent has to be uploaded before its children. The steps hand results back as they are, since
 * the outcome decides whether a row may leave the phone.
 */
import { inject, Injectable } from '@angular/core';
import type { LiveResult } from '@/common/Requests/saveResult';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { ChecklistService } from '@/domain/Checklists/checklistService';
import { PhotoUpload, type PhotoKind } from '@/domain/Sync/photoUpload';
import type { LocalRow } from '@/offline/localRows';
import type { RecordSteps } from '@/offline/rowUpload';
import { TicketHistoryService } from '../ticketHistoryService';
import { TicketImageService } from '../ticketImageService';
import { TicketService } from '../ticketService';
import { TicketRecache } from './ticketRecache';
import { entryOf, historyTable, imageTable, ticketOf, ticketTable } from './ticketTables';
import { TicketWrites } from './ticketWrites';

/** What the upload of each of the three tables sends, and what it logs. */
@Injectable({ providedIn: 'root' })
export class TicketUploadSteps {
  private readonly tickets = inject(TicketService);
  private readonly entries = inject(TicketHistoryService);
  private readonly images = inject(TicketImageService);
  private readonly checklists = inject(ChecklistService);
  private readonly writes = inject(TicketWrites);
  private readonly photos = inject(PhotoUpload);
  private readonly recache = inject(TicketRecache);

  /** For one row, whose number it holds between two steps. */
  ticket(): RecordSteps {
    // `prepare` fills it and `create` reads it, so each row needs its own call of `ticket()`. With
    // a shared object, one ticket could be sent with the number of another.
    let ticketNumber: string | null = null;
    return {
      table: ticketTable,
      describe: (row) => `${row.serverId ? 'Changing' : 'Adding'} the ticket “${ticketOf(row).name}”`,
      // Throws when no number comes, so the ticket isn't created without one.
      prepare: async (row, options) => (ticketNumber = await this.writes.takeNumber(ticketOf(row), options)),
      // The number comes after the spread, so it wins over whatever the stored ticket holds.
      create: (row, options) => this.writes.create({ ...ticketOf(row), ticketNumber }, options),
      save: async (id, changes, _, options) => {
        const saved = await this.writes.save(id, changes, options);
        // Changes without a status count as open: a new name alone closes nothing, `Completed` or
        // `Skipped` does, and `Open` doesn't.
        const isClosed = saved.outcome === 'saved' && (changes['status'] ?? 'Open') !== 'Open';
        // The result of the closing takes the place of the save's, so a failure there counts as a
        // failed save.
        return isClosed ? this.closeChecklists(id, options) : saved;
      },
      lines: {
        prepareFailed: 'Error: Failed to get ticket number',
        saveFailed: 'Error: Failed to create ticket',
        unconfirmed: 'Error: Failed to update ticket history with real id',
        handOverFailed: 'Error: Failed to delete local ticket',
      },
    };
  }

  readonly entry: RecordSteps = {
    table: historyTable,
    describe: describeEntry,
    // Asks the server itself and not the cache, which could still hold a ticket that is gone.
    parentExists: async (row, options) =>
      !!(await this.tickets.getTicketForSync.liveOnly({ ticketId: String(row['ticketId']) }, options)),
    // `entryOf` takes the ticket's id from the row's column and not from the JSON, which may date
    // from before the ticket had one.
    create: (row, options) => this.writes.createEntry(entryOf(row), options),
    remove: (id, options) => this.entries.liveOnly.remove(id, options),
    lines: {
      checkFailed: 'Error: Failed to check ticket exists for history',
      saveFailed: 'Error: Failed to save history entry to database',
      unconfirmed: 'Error: Failed to create history entry',
      removeFailed: 'Error: Failed to delete ticket history',
      handOverFailed: 'Error: Failed to delete local ticket history',
    },
  };

  readonly photo: PhotoKind = {
    type: 'Tickets',
    table: imageTable,
    description: 'a photo of a ticket',
    // The row knows its entry but not its ticket, so the server's entry supplies the ticket's id.
    // Without such an entry the result is undefined, meaning no owner.
    ownerOf: async (row, options) => {
      const historyId = String(row['historyId']);
      return (await this.entries.getHistoryEntryForSync.liveOnly({ historyId }, options))?.ticketId;
    },
    create: async (row, ticketId, options) => {
      const image = { ticketHistoryId: String(row['historyId']), name: String(row['name']) };
      const result = await this.images.createFor(ticketId, image, options);
      // Leaves before the two steps below, so a photo that failed is neither added to the cached
      // images nor a reason to read the ticket again.
      if (result.outcome === 'failed') return result;
      this.recache.storeUpdatedTicket(String(ticketId));
      await this.images.addToCache(ticketId, [{ ...image, id: result.data?.id }]);
      return result;
    },
    remove: (id, options) => this.images.liveOnly.remove(id, options),
    lines: {
      checkFailed: 'Error: Failed to check history entry',
      prepareFailed: 'Error: Failed to upload ticket image',
      saveFailed: 'Error: Failed to create image entry',
      handOverFailed: 'Error: Failed to delete ticket image',
    },
    // A function, unlike the fixed lines above, because the texts name the row: the server's id
    // when the removal there fails, the phone's when its own row can't be deleted.
    deletionLines: (row) => ({
      removeFailed: `Error: Failed to remove imageId: ${row.serverId}`,
      handOverFailed: `Error: Failed to remove localImageId: ${String(row['localImageId'])}`,
    }),
  };

  /**
   * What `TicketStatusDialog` does with a signal. It belongs to the save, so that the row stays until this has
   * succeeded too; before a second try a colleague may have reopened the ticket.
   */
  private async closeChecklists(ticketId: string, options: LiveOptions): Promise<LiveResult> {
    const ticket = await this.tickets.getTicketForSync.liveOnly({ ticketId }, options);
    // Nothing is left to close, which counts as success and lets the row go.
    if (!ticket || ticket.status === 'Open') return { outcome: 'saved', data: undefined };
    // The closing gets a key of its own, derived from that of the save: `k1` gives
    // `k1.checklists`. The server can tell the two requests apart, and the same save key gives the
    // same one again.
    return this.checklists.closeChecklists({ ticketId }, { ...options, key: `${options.key}.checklists` });
  }
}

function describeEntry(row: LocalRow): string {
  // Comes before the data is parsed, since a deletion is described without it.
  if (row.toDelete) return 'Deleting an entry of a ticket';
  const { type, comment } = entryOf(row);
  // An empty comment counts as none, and the entry is then named by its type.
  return comment ? `Adding the note “${comment}” to a ticket` : `Adding the entry “${type}” to a ticket`;
}
