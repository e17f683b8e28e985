/*
 * Sends the inspection rows that were stored offline to the server, parents before their children.
 * Inspects, history and signatures go side by side; tickets and left-over items and photos follow
 * only if no inspect is held back, and scores and cached reads are renewed last, from what has
 * arrived. `RowsInTurn` gives the rows, `InspectionUploadSteps` says what to send, and `RowUpload`
 * answers with an outcome: only `sent` lets the children or the later calls of a row go on. The
 * `SyncRun` is passed through all of it and tells whether the run is over or needs a retry.
 */
import { inject, Injectable } from '@angular/core';
import type { Id } from '@/common/Requests/resource';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { limitConcurrency } from '@/common/Utils/limitConcurrency';
import { sameText } from '@/common/Utils/sameText';
import type { SqlValue } from '@/device/localSql';
import { PhotoUpload } from '@/domain/Sync/photoUpload';
import { RowsInTurn } from '@/domain/Sync/rowsInTurn';
import { isoText } from '@/domain/Tickets/ticketHistory';
import { TicketService } from '@/domain/Tickets/ticketService';
import type { LocalRow } from '@/offline/localRows';
import { RowUpload, type UploadSteps } from '@/offline/rowUpload';
import type { SyncRun } from '@/offline/syncRun';
import { InspectionService } from '../inspectionService';
import { InspectionSignaturesService, type SignerType } from '../inspectionSignaturesService';
import { RatingOwners } from '../ratingOwners';
import { signaturesIn, signerTypes } from '../signatures/signature';
import { SignatureImageService } from '../signatures/signatureImageService';
import { signatureOf } from './inspectionOfflineDBService';
import { InspectionParents } from './inspectionParents';
import { InspectionRecache } from './inspectionRecache';
import {
  historyImageTable,
  historyTable,
  inspectTable,
  itemImageTable,
  ratedItemTable,
  signatureTable,
  ticketRequestTable,
} from './inspectionTables';
import { InspectionUploadSteps } from './inspectionUploadSteps';
import { OutdatedScores } from './outdatedScores';
import { TotalScore } from './totalScore';

const areasAtOnce = 3;
const photosUnread = 'Error: Failed to select inspect images';

type Where = Record<string, SqlValue>;

/** Uploads what was done to inspections offline. A row that fails stays for the next sync. */
@Injectable({ providedIn: 'root' })
export class InspectionSyncService {
  private readonly rows = inject(RowsInTurn);
  private readonly rowUpload = inject(RowUpload);
  private readonly photos = inject(PhotoUpload);
  private readonly steps = inject(InspectionUploadSteps);
  private readonly parents = inject(InspectionParents);
  private readonly owners = inject(RatingOwners);
  private readonly recache = inject(InspectionRecache);
  private readonly scores = inject(TotalScore);
  private readonly signatures = inject(InspectionSignaturesService);
  private readonly signatureImages = inject(SignatureImageService);
  private readonly tickets = inject(TicketService);
  private readonly inspections = inject(InspectionService);

  /**
   * Parents stand before their children here. The last table belongs to `OutdatedScores`; `inject`
   * works at this place because field initialisers run in the injection context.
   */
  readonly tables = [
    inspectTable,
    ratedItemTable,
    itemImageTable,
    historyTable,
    historyImageTable,
    signatureTable,
    ticketRequestTable,
    inject(OutdatedScores).table,
  ];

  /**
   * A ticket is asked for only once every inspect has arrived, since it is made from what they found. Fails when one
   * hasn't, or when an inspection that it changed can't be read again.
   */
  async sync(run: SyncRun): Promise<void> {
    this.parents.forget();
    // Only the first answer is used: history and signatures don't hold back the tickets by an
    // outcome. If one of the three rejects, though, `sync` ends here, without scores or recache.
    const [isRated] = await Promise.all([
      this.syncInspects(run),
      this.syncHistory(run),
      this.syncSignatures(run),
    ]);
    if (isRated) {
      // These three steps keep their order because a photo of an item is taken up only when its
      // row has an `inspectToItemId` or a `serverId`. Items that arrive in the second step can
      // thus still have their photos sent in the third.
      await Promise.all([this.syncInspectionTickets(run), this.syncRemainingInspectionImages(run)]);
      await this.syncRemainingItems(run);
      await this.syncRemainingInspectImages(run);
    }
    // Runs even when an inspect was held back, since others may have arrived and changed a score.
    // For the same reason the error for the missing ones is thrown at the very end.
    await this.scores.renew(run);
    if (!run.isOver) await this.recache.recacheInspections();
    if (!isRated) throw new Error('Some inspects have not arrived');
  }

  cacheQueries(): Promise<void> {
    return this.recache.cacheQueries();
  }

  /** Gives whether nothing holds back the rest. Those of an area go in the order made, in which they are listed. */
  private async syncInspects(run: SyncRun): Promise<boolean> {
    const failedLine = 'Error: Failed to save inspect';
    const rows = await this.rows.read(run, inspectTable, {}, failedLine);
    // Read once, ahead of the uploads, so that items without photos cost no query of their own
    // later.
    const withPhotos = await this.itemsWithPhotos(run);
    let done = 0;
    const inTurn = limitConcurrency(areasAtOnce);
    // One task for each area, at most `areasAtOnce` of them at a time. Inspects of different areas
    // may therefore arrive in another order than they were made.
    const uploads = groupBy(rows, 'inspectionAreaId').map((ofArea) =>
      inTurn(() =>
        this.rows.send(run, ofArea, failedLine, async (row) => {
          const upload = await this.rowUpload.upload(run, row, this.steps.inspect);
          if (upload.outcome === 'sent') {
            const [id, inspectionId] = [upload.data, String(row['inspectionId'])];
            this.owners.noteInspect({ id, inspectionId, inspectItems: [] });
            // Looks for the items by the server's id of the inspect, not by the local one. They
            // are found only if their rows carry that `inspectId` by now, so this has to follow
            // the upload of the inspect.
            const items = await this.readItems(run, { inspectId: id });
            await this.syncInspectToItems(run, items, withPhotos);
          }
          // Any outcome but `waits` counts as done, even one that isn't `sent`. A row whose items
          // or photos throw doesn't get this far and stays uncounted.
          if (upload.outcome === 'waits') run.needsRetry = true;
          else done++;
        }),
      ),
    );
    await Promise.all(uploads);
    // With five rows of which one waits, `done` is 4 and the answer is false, which stops the
    // tickets. Without rows it is 0 of 0, so the answer is true and the rest goes ahead.
    return done === rows.length;
  }

  /** The items of one inspect, in one call, with their photos. */
  private async syncInspectToItems(
    run: SyncRun,
    rows: LocalRow[],
    withPhotos: Set<unknown>,
    steps = this.steps.ratedItems,
  ): Promise<void> {
    // The items go first, since their photos need an owner on the server. The photos follow item
    // by item, and only for the local ids in `withPhotos`.
    await this.rowUpload.uploadAll(run, rows, steps);
    for (const { id } of rows.filter((row) => withPhotos.has(row['id']))) {
      const photos = await this.readItemPhotos(run, { localInspectToItemId: id });
      await this.photos.upload(run, photos, this.steps.itemPhoto);
    }
  }

  private async syncHistory(run: SyncRun): Promise<void> {
    const failedLine = 'Error: Failed to save history entry';
    const rows = await this.rows.read(run, historyTable, {}, failedLine);
    await this.rows.send(run, rows, failedLine, async (row) => {
      // The photos of an entry that wasn't sent are not tried here;
      // `syncRemainingInspectionImages` looks through all the waiting ones later in the run.
      if ((await this.rowUpload.upload(run, row, this.steps.entry)).outcome !== 'sent') return;
      await this.syncHistoryPhotos(run, { localHistoryId: row['id'] });
    });
  }

  private async syncSignatures(run: SyncRun): Promise<void> {
    const failedLine = 'Error: Failed to save signature to database';
    const rows = await this.rows.read(run, signatureTable, {}, failedLine);
    await this.rows.send(run, rows, failedLine, async (row) => {
      const steps = this.steps.signature;
      if ((await this.rowUpload.checkParent(run, row, steps)) !== 'exists') return;
      const inspectionId = String(row['inspectionId']);
      // Asks the server itself, not the cache, because a signature made by someone else meanwhile
      // decides which of the waiting ones still count.
      const stored = await this.rowUpload.check(run, row, steps, 'signed', (options) =>
        this.signatures.getSignatureByInspectionId.liveOnly({ inspectionId }, options),
      );
      if (stored.outcome !== 'sent') return;
      const waiting = signaturesIn(signatureOf(row));
      const last = signaturesIn(signatureOf(row), stored.data);
      // The row stays until each of its signers is recorded. The keys tell which of them are.
      let isSent = true;
      for (const type of signerTypes) {
        // A colleague has signed since.
        if (waiting[type]?.time !== last[type]?.time) continue;
        // The call stands before `isSent` on purpose: the other way round, one signer's failure
        // would keep the remaining signers from being tried.
        isSent = (await this.syncSignatureType(run, type, row)) && isSent;
      }
      // One row holds all signers, so it may go only when none has failed. A signer who was passed
      // over above leaves `isSent` as it is and doesn't keep the row.
      if (isSent) await this.rowUpload.finishCalls(run, row, steps);
    });
  }

  private async syncSignatureType(run: SyncRun, type: SignerType, row: LocalRow): Promise<boolean> {
    // The lower-cased type is the start of the column names: `inspector` leads to `inspectorTime`
    // and `inspectorName`.
    const signer = type.toLowerCase();
    const time = Number(row[`${signer}Time`]);
    // A column that is null, missing or 0 gives a falsy number: this signer has nothing waiting,
    // which counts as sent so that the row can still be finished.
    if (!time) return true;
    const inspectionId = String(row['inspectionId']);
    // The picture goes up before the signature is recorded, and a failure returns early, so no
    // signature is recorded here ahead of its picture. Both keys hold the type and the time: they
    // stay the same when the row is tried again, and differ for a signature made at another time.
    const image = await this.rowUpload.call(
      run,
      row,
      withLine(this.steps.signature, 'Error: Failed to upload signature to the server'),
      (options) => this.signatureImages.uploadSignatureFromDevice(type, inspectionId, options),
      `${type}.${time}.image`,
    );
    if (image.outcome !== 'sent') return false;
    const signature = { inspectionId, type, name: String(row[`${signer}Name`] ?? ''), time: isoText(time) };
    const recorded = await this.rowUpload.call(
      run,
      row,
      this.steps.signature,
      (options) => this.signatures.addSignature(signature, options),
      `${type}.${time}`,
    );
    return recorded.outcome === 'sent';
  }

  private async syncInspectionTickets(run: SyncRun): Promise<void> {
    const failedLine = 'Error: Failed to sync inspection ticket';
    const rows = await this.rows.read(run, ticketRequestTable, {}, failedLine);
    await this.rows.send(run, rows, failedLine, async (row) => {
      const steps = this.steps.ticketRequest;
      if ((await this.rowUpload.checkParent(run, row, steps)) !== 'exists') return;
      const { id: localId, inspectionId, userId, userAccessId } = row;
      const hasTicket = await this.rowUpload.check(run, row, steps, 'ticket', (options) =>
        this.hasNextTicket(row, options),
      );
      if (hasTicket.outcome !== 'sent') return;
      // The inspection already has a later ticket, so the request is finished without making a
      // second one.
      if (hasTicket.data) return this.rowUpload.finishCalls(run, row, steps);
      const unixDate = Number(row['date']);
      const ticketData = { inspectionId, userId, userAccessId, date: isoText(unixDate), localId, unixDate };
      const made = await this.rowUpload.call(run, row, steps, (options) =>
        this.tickets.createInspectionTicket({ ticketData }, options),
      );
      // The request is finished only after the link, where one is needed. If linking fails the row
      // stays, and the next sync goes through these steps again.
      if (made.outcome === 'sent' && (await this.linkTicket(run, row, made.data)))
        await this.rowUpload.finishCalls(run, row, steps);
    });
  }

  /** A colleague may have completed the inspection meanwhile, or asked for its ticket too. */
  private async hasNextTicket(row: LocalRow, options: LiveOptions): Promise<boolean> {
    const { inspectionId, formerTicketId } = row;
    // Without a known former ticket there is nothing to compare with, so the ticket is asked for.
    if (formerTicketId === null) return false;
    const key = this.inspections.keyOf(String(inspectionId));
    const inspection = await this.inspections.getInspectionById.liveOnly(key, options);
    // If the request was stored with ticket 12 and the server now shows 15, the answer is true; if
    // it still shows 12, or no ticket at all, it is false.
    return !!inspection?.ticketId && !sameText(inspection.ticketId, formerTicketId as string);
  }

  /** The answer is a record when the ticket was made by a screen that lost the signal before it could link it. */
  private async linkTicket(run: SyncRun, row: LocalRow, made: unknown): Promise<boolean> {
    const ticketId = (made as { id?: Id } | null)?.id;
    // An answer without an id needs no link here and counts as done.
    if (!ticketId) return true;
    const link = {
      userId: String(row['userId']),
      inspectionId: String(row['inspectionId']),
      ticketId: String(ticketId),
    };
    // The link has the key `link` to set it apart from the call that made the ticket, as both
    // belong to the same row.
    const linked = await this.rowUpload.call(
      run,
      row,
      this.steps.ticketRequest,
      (options) => this.inspections.linkTicket(link, options),
      'link',
    );
    return linked.outcome === 'sent';
  }

  private syncRemainingInspectionImages(run: SyncRun): Promise<void> {
    return this.syncHistoryPhotos(run, {});
  }

  /** Of inspects that the server has; an earlier call for them has failed. */
  private async syncRemainingItems(run: SyncRun): Promise<void> {
    const rows = (await this.readItems(run, {})).filter((row) => row['inspectId']);
    const withPhotos = await this.itemsWithPhotos(run);
    const steps = withLine(this.steps.ratedItems, 'Error: Failed to save remaining inspectToItems');
    // Grouped because `syncInspectToItems` sends the items of one inspect in one call. The groups
    // go one after another, and an item whose inspect can't be confirmed is left out without
    // holding back its neighbours.
    for (const ofInspect of groupBy(rows, 'inspectId')) {
      const existing: LocalRow[] = [];
      for (const row of ofInspect) {
        const parent = await this.rowUpload.checkParent(run, row, steps);
        if (parent === 'exists') existing.push(row);
      }
      await this.syncInspectToItems(run, existing, withPhotos, steps);
    }
  }

  private async syncRemainingInspectImages(run: SyncRun): Promise<void> {
    await this.photos.upload(run, await this.readItemPhotos(run, {}), this.steps.itemPhoto);
  }

  private async syncHistoryPhotos(run: SyncRun, where: Where): Promise<void> {
    const rows = await this.rows.read(
      run,
      historyImageTable,
      where,
      'Error: Failed to get local images for history',
    );
    // A photo whose entry has no id from the server yet is left for later, unless the photo has a
    // `serverId` itself.
    const ready = rows.filter((row) => row['historyId'] || row.serverId);
    await this.photos.upload(run, ready, this.steps.entryPhoto);
  }

  private readItems(run: SyncRun, where: Where): Promise<LocalRow[]> {
    return this.rows.read(run, ratedItemTable, where, 'Error: Failed to select inspectToItems');
  }

  /** Those whose item the server has. */
  private async readItemPhotos(run: SyncRun, where: Where): Promise<LocalRow[]> {
    const rows = await this.rows.read(run, itemImageTable, where, photosUnread);
    return rows.filter((row) => row['inspectToItemId'] || row.serverId);
  }

  private async itemsWithPhotos(run: SyncRun): Promise<Set<unknown>> {
    const rows = await this.rows.read(run, itemImageTable, {}, photosUnread);
    // Holds local item ids, to be compared with the `id` of rated item rows.
    return new Set(rows.map((row) => row['localInspectToItemId']));
  }
}

/**
 * Keeps the order of the rows within a group, on which the order within an area rests, and lists
 * the groups by their first row: areas A, B, A give [A, A] and [B]. Rows with null in the column
 * form one group together.
 */
function groupBy(rows: LocalRow[], column: string): LocalRow[][] {
  const groups = new Map<unknown, LocalRow[]>();
  for (const row of rows) groups.set(row[column], [...(groups.get(row[column]) ?? []), row]);
  return [...groups.values()];
}

/**
 * Gives a copy with another `saveFailed` line; the shared steps that other uploads use stay
 * unchanged.
 */
const withLine = <Steps extends UploadSteps>(steps: Steps, saveFailed: string): Steps => ({
  ...steps,
  lines: { ...steps.lines, saveFailed },
});
