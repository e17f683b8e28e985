/*
 * Gives the ticket tests a server in memory and short ways to fill and sync a phone.
 * `TicketServer` answers the ticket actions from its tables, which tests also read and change
 * directly. The helpers go through the stores and services of the current `TestBed`, so a phone
 * has to be started before they are called.
 */
import { TestBed } from '@angular/core/testing';
import { dataOrThrow } from '@/common/Requests/saveResult';
import type { SqlDatabase } from '@/device/localSql';
import { ImageFiles } from '@/domain/Images/deviceTextStore';
import { RecordServer, user, type Row } from '@/domain/Sync/testing/recordPhone';
import { countWaiting as countRows } from '@/domain/Sync/testing/stoppedSync';
import { newRun } from '@/offline/testing/fakePhone';
import type { SyncRun } from '@/offline/syncRun';
import type { ShownTicket } from '../../ticket';
import { newHistoryEntry } from '../../ticketHistory';
import { TicketOfflineDBService, type TicketRef } from '../ticketOfflineDBService';
import { TicketStore } from '../ticketStore';
import { TicketSyncService } from '../ticketSyncService';

export const newTicket = (name: string): ShownTicket => ({
  name,
  ticketNumber: null,
  userId: '41',
  moduleName: null,
  categoryId: '1',
  status: 'Open',
  customerId: '12',
  customerBuildingId: null,
  buildingName: 'Acme',
  description: 'Mop it up',
});

/** Keeps tickets, their entries and their pictures, and the checklist of one. */
export class TicketServer extends RecordServer {
  override readonly tables: Record<string, Row[]> = {
    Ticket: [{ ...newTicket('Old'), id: '5', ticketNumber: '1000' }],
    TicketHistory: [{ id: '6', ticketId: '5', type: 'comment', comment: 'Old note', date: 1 }],
    TicketImage: [],
    Checklist: [{ id: '8', ticketId: '5', isResults: '0' }],
  };
  /**
   * Equal to the number of the ticket that is there from the start, so the first new one gets
   * 1001.
   */
  private lastNumber = 1000;

  protected override act(action: string, table: string, body: Row): unknown {
    const rows = this.tables[table];
    // Worked out for each action, though only the history and the images use it.
    const entries = this.tables['TicketHistory'].filter((entry) => entry['ticketId'] === body['ticketId']);
    switch (action) {
      case 'getNewTicketNumber':
        return { ticketNumber: String(++this.lastNumber) };
      case 'getTicketsByUser':
        return rows;
      case 'getTicket':
      case 'getTicketForSync':
      case 'getHistoryEntryForSync':
        // The three actions share a branch because the body names its record by either `ticketId`
        // or `historyId`.
        return this.byId(table, body['ticketId'] ?? body['historyId']);
      case 'getScheduleInfo':
        return rows.filter(({ id }) => id === body['id']);
      case 'getTicketHistory':
        // The table holds seconds and the answer a `Date`, which counts milliseconds: a date of 1
        // becomes 1000 ms. The copy leaves the stored row as it was.
        return entries.map((entry) => ({ ...entry, date: new Date(Number(entry['date']) * 1000) }));
      case 'setResultForActiveChecklistsInTicket':
        for (const row of rows) if (row['ticketId'] === body['ticketId']) row['isResults'] = '1';
        return true;
      case 'getImagesForTicket':
        // Images are matched through the entries of the ticket, so one whose entry was deleted is
        // no longer given.
        return rows.filter((image) => entries.some(({ id }) => id === image['ticketHistoryId']));
    }
    return undefined;
  }
}

export async function createTicket(name: string): Promise<ShownTicket> {
  return dataOrThrow(await TestBed.inject(TicketStore).create(newTicket(name)));
}

/** As the gallery does without a signal. Gives the local ids of the entry and its photos. */
export async function addPhotos(ticket: TicketRef, ...names: string[]) {
  const store = TestBed.inject(TicketOfflineDBService);
  const ids = await TestBed.inject(TicketStore).locate(ticket);
  // The entry comes first, because each photo's row needs its local id.
  const localHistoryId = await store.saveHistory(newHistoryEntry(ids, user, { type: 'images added' }));
  const localImageIds = [];
  for (const name of names) {
    // The file is written before the row that names it, so no row points to a picture that isn't
    // there yet. The text lets a test tell which picture arrived.
    await TestBed.inject(ImageFiles).write(name, `picture ${name}`);
    localImageIds.push(await store.saveImage({ localHistoryId, name }, 'Tickets'));
  }
  return { localHistoryId, localImageIds };
}

/**
 * Makes a new run at each call and hands it back, so that a test can look at it afterwards.
 */
export async function syncTickets(kind?: SyncRun['kind']): Promise<SyncRun> {
  const run = newRun(kind);
  await TestBed.inject(TicketSyncService).sync(run);
  return run;
}

export const countWaiting = (sql: SqlDatabase) => countRows(sql, TestBed.inject(TicketSyncService));
