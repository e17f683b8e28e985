/*
 * Gives tests of offline records a parent table with a child table, and the steps that send the
 * parent's rows. openWithJobTables creates both in a test database, and historySteps ties the
 * parent to JobHistoryService, whose live calls do the sending.
 */
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Resource } from '@/common/Requests/resource';
import { openTestSql } from '@/device/testing/openTestSql';
import type { LocalTable } from '../localRows';
import type { RecordSteps } from '../rowUpload';
import { createLocalTable } from '../schema';

/** A made-up kind of record that works offline: the history entries of a job, with their photos. */
export const images: LocalTable = {
  name: 'JobImage',
  id: 'localImageId',
  columns: ['localHistoryId', 'historyId', 'name'],
  parent: { name: 'JobHistory', localKey: 'localHistoryId', serverKey: 'historyId' },
};
export const history: LocalTable = {
  name: 'JobHistory',
  id: 'localHistoryId',
  columns: ['type', 'author'],
  children: [images],
};

@Injectable({ providedIn: 'root' })
export class JobHistoryService extends Resource<{ type: unknown; author: unknown }> {
  constructor() {
    super('Tickets/JobHistory', ['type', 'author']);
  }

  readonly addSignature = this.live<{ signer: string }>('addSignature');
}

export function historySteps(): RecordSteps {
  // Injected when the steps are made, so TestBed must be configured by then. After an app is
  // started anew the steps must be made again, or they keep the service of the one before.
  const entries = TestBed.inject(JobHistoryService);
  return {
    table: history,
    describe: () => 'Adding an entry',
    // An author that is null in the local row is passed on as undefined.
    create: (row, options) =>
      entries.liveOnly.create({ type: row['type'], author: row['author'] ?? undefined }, options),
    save: (id, changes, _, options) => entries.liveOnly.save(id, changes, options),
    lines: { checkFailed: 'No check', saveFailed: 'Not saved' },
  };
}

export async function openWithJobTables() {
  const sql = openTestSql();
  for (const { name, id, columns } of [history, images])
    await sql.execute(createLocalTable(name, id, columns));
  return sql;
}
