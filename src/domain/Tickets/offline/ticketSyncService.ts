import { inject, Injectable } from '@angular/core';
import { PhotoUpload } from '@/domain/Sync/photoUpload';
import { RowsInTurn } from '@/domain/Sync/rowsInTurn';
import type { LocalRow } from '@/offline/localRows';
import { RowUpload } from '@/offline/rowUpload';
import type { SyncRun } from '@/offline/syncRun';
import { TicketRecache } from './ticketRecache';
import { historyTable, imageTable, ticketTable } from './ticketTables';
import { TicketUploadSteps } from './ticketUploadSteps';

/** Uploads what was done to tickets offline. A row that fails stays for the next sync, and the others go on. */
@Injectable({ providedIn: 'root' })
export class TicketSyncService {
  private readonly rows = inject(RowsInTurn);
  private readonly rowUpload = inject(RowUpload);
  private readonly photos = inject(PhotoUpload);
  private readonly steps = inject(TicketUploadSteps);
  private readonly recache = inject(TicketRecache);

  readonly tables = [ticketTable, historyTable, imageTable];

  /** Fails only when the tickets that it changed can't be read again. */
  async sync(run: SyncRun): Promise<void> {
    await this.deleteTicketImages(run);
    await this.syncTickets(run);
    await this.syncRemainingTicketHistory(run);
    await this.syncRemainingTicketImages(run);
    if (!run.isOver) await this.recache.recacheTickets();
  }

  cacheQueries(): Promise<void> {
    return this.recache.cacheQueries();
  }

  private async deleteTicketImages(run: SyncRun): Promise<void> {
    const marks = await this.rows.read(
      run,
      imageTable,
      { toDelete: 1 },
      'Error: Failed to get deleted images',
    );
    // The others follow their entry, which the server doesn't have yet.
    const ready = marks.filter((row) => row.serverId || row['historyId']);
    await this.photos.upload(run, ready, this.steps.photo);
  }

  /** One after another, so that new tickets get their numbers in the order made. */
  private async syncTickets(run: SyncRun): Promise<void> {
    const rows = await this.rows.read(run, ticketTable, {}, 'Error: Failed to select local tickets');
    await this.rows.send(run, rows, 'Error: Failed to create ticket', async (row) => {
      const upload = await this.rowUpload.upload(run, row, this.steps.ticket());
      if (upload.outcome !== 'sent') return;
      const ticketId = upload.data;
      this.recache.storeUpdatedTicket(ticketId);
      const failedLine = 'Error: Failed to sync local ticket history';
      await this.syncTicketHistory(run, await this.rows.read(run, historyTable, { ticketId }, failedLine));
    });
  }

  /** The entries of tickets without a row, the deletion marks, and what has failed above. */
  private async syncRemainingTicketHistory(run: SyncRun): Promise<void> {
    const rows = await this.rows.read(
      run,
      historyTable,
      {},
      'Error: Failed to select remaining ticket history',
    );
    await this.syncTicketHistory(
      run,
      rows.filter((row) => row['ticketId'] || row.serverId),
    );
  }

  private async syncRemainingTicketImages(run: SyncRun): Promise<void> {
    const failedLine = 'Error: Failed to select remaining ticket images';
    const rows = await this.rows.read(run, imageTable, { toDelete: 0 }, failedLine);
    await this.photos.upload(
      run,
      rows.filter((row) => row['historyId']),
      this.steps.photo,
    );
  }

  /** In the order made, which is all that tells apart two entries of one second. */
  private syncTicketHistory(run: SyncRun, rows: LocalRow[]): Promise<void> {
    return this.rows.send(run, rows, 'Error: Failed to save history entry to database', async (row) => {
      if ((await this.rowUpload.upload(run, row, this.steps.entry)).outcome !== 'sent') return;
      this.recache.storeUpdatedTicket(String(row['ticketId']));
      const failedLine = `Error: Failed to get images for local history id: ${String(row['id'])}`;
      const photos = await this.rows.read(run, imageTable, { localHistoryId: row['id'] }, failedLine);
      await this.photos.upload(run, photos, this.steps.photo);
    });
  }
}
