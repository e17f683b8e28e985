import { inject, Injectable, type DestroyRef } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { Id } from '@/common/Requests/resource';
import { AppEvents } from '@/common/Utils/appEvents';
import { BrowserService } from '@/common/Utils/browserService';
import type { ShownInspection } from '../inspection';
import { InspectionService } from '../inspectionService';
import { InspectionOfflineDBService } from './inspectionOfflineDBService';

/** Requests for the ticket of an inspection, made without a signal. The sync has the server make the tickets. */
@Injectable({ providedIn: 'root' })
export class InspectionTicketRequests {
  private readonly inspections = inject(InspectionService);
  private readonly offline = inject(InspectionOfflineDBService);
  private readonly browser = inject(BrowserService);
  private readonly events = inject(AppEvents);
  private readonly user = inject(SignedInUser);

  /**
   * Gives its local id, which goes into the inspection as `localTicketId`. One that waits already stands for both.
   * Unless it is made `byUser`, the ticket's first entry will name nobody. By the key of a try that lost its reply,
   * the sync finds the ticket that the server made then.
   */
  async request(
    { id, ticketId }: Pick<ShownInspection, 'id'> & Partial<Pick<ShownInspection, 'ticketId'>>,
    { byUser, sentKey: requestKey }: { byUser: boolean; sentKey?: string },
  ): Promise<number> {
    const { userId, userAccessId } = this.user;
    const author = { userId, userAccessId: byUser ? userAccessId : null };
    const formerTicketId = String(ticketId ?? '');
    const request = { inspectionId: String(id), ...author, formerTicketId, requestKey };
    return (
      (await this.offline.findInspectionTicket(request.inspectionId)) ??
      this.offline.saveInspectionTicket(request)
    );
  }

  /** The inspection as the server has it, with the request that waits. Null when it is gone; throws when the read fails. */
  async loadInspection(id: Id): Promise<ShownInspection | null> {
    const localTicketId = this.browser.isMobileApp()
      ? await this.offline.findInspectionTicket(String(id)).catch(() => undefined)
      : undefined;
    const inspection = await this.inspections.getInspectionById(this.inspections.keyOf(id));
    return inspection && { ...inspection, localTicketId };
  }

  /** Calls `then` with the ticket when a sync has had it made for the inspection on show. */
  whenCreated(
    inspection: () => ShownInspection,
    then: (link: Pick<ShownInspection, 'ticketId' | 'localTicketId'>) => void,
    until: DestroyRef,
  ): void {
    const check = async () => {
      const { id, localTicketId } = inspection();
      const loaded = localTicketId && (await this.loadInspection(id));
      if (!loaded || loaded.localTicketId || until.destroyed) return;
      then({ ticketId: loaded.ticketId, localTicketId: undefined });
    };
    for (const event of ['syncComplete', 'quietSyncComplete'] as const) {
      this.events.on(event, () => void check().catch(() => undefined), until);
    }
  }
}
