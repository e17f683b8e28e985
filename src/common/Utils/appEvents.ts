import { DestroyRef, Injectable } from '@angular/core';
import type { WallClockDate } from '@/common/Time/wallClock';

export interface CrossUserEntry {
  accessId: string;
  name: string;
}

/** Everything that parts of the app tell each other without knowing who listens. */
export interface AppEventMap {
  /** The server has taken the phone app's username and password. */
  signedInOnline: void;
  /** Somebody is signed in on a phone, with or without a connection. */
  loggedIn: void;
  /** A log-out begins, or the sign-in screens are reached from the app. Often both, so handlers must be safe to repeat. */
  loggedOut: void;
  appResumed: void;
  /** Its code could not be fetched. */
  dialogNotOpened: void;
  /** The user has been idle for a while, or for too long. */
  IdleStart: void;
  IdleTimeout: void;
  syncComplete: void;
  /** A quiet retry has ended. Like a full sync, it may have uploaded the record on show. */
  quietSyncComplete: void;
  /** A record, a deletion or a photo was stored on the phone, and waits for a sync. */
  localRowWritten: void;
  GooglePlacesInit: void;
  /** The sign-up's account page is about to be left, and shall keep what was typed. */
  tempStoreAccountInfo: void;
  /** The unread count as the server answered it. */
  alertCountUpdated: unknown;
  contactSupervisorUpdated: unknown;
  selectedCrossUser: CrossUserEntry;
  selectedDate: WallClockDate;
  preview: 'To Preview' | 'To Combined Preview' | 'To Other';
  showLayout: void;
  showPreview: void;
  showLoadingCircles: void;
  /** Something changed since the last save, so its check mark goes. */
  svLoadingCircleReset: void;
  areaFormToggle: 'add' | 'list';
  /** The user leaves a proposal to enter measurements, so its sections' check boxes go back. */
  resetProposalBoxes: void;
  /** Other employees were assigned to a ticket or an inspection. */
  assignedEmployeesUpdated: { assignedId: string; assignedType: string };
  /** A template's changes are being copied into its tickets or inspections. */
  schedulerProcessing: { type: string };
  showAlertBanner: void;
  /** The web site's top menu was shown or hidden, or got other links. */
  menuBroadcast: void;
  linksBroadcast: void;
  /** Texts of a list were translated; the flags are those of the screen that shows it. */
  translationTrigger: Record<string, boolean>;
  /** A report is about to be saved. */
  pdfFinished: void;
}

type Handler<K extends keyof AppEventMap> = (payload: AppEventMap[K]) => void;

@Injectable({ providedIn: 'root' })
export class AppEvents {
  private readonly handlers = new Map<keyof AppEventMap, Set<Handler<never>>>();

  emit<K extends keyof AppEventMap>(
    name: K,
    ...payload: AppEventMap[K] extends void ? [] : [AppEventMap[K]]
  ): void {
    // A copy, since a handler may stop listening while it runs.
    for (const handler of [...(this.handlers.get(name) ?? [])]) {
      (handler as (value?: unknown) => void)(payload[0]);
    }
  }

  /** Listens until the returned function is called, or until `until` is destroyed. */
  on<K extends keyof AppEventMap>(name: K, handler: Handler<K>, until?: DestroyRef): () => void {
    const set = this.handlers.get(name) ?? new Set();
    this.handlers.set(name, set.add(handler));
    const stop = () => this.off(name, handler);
    until?.onDestroy(stop);
    return stop;
  }

  off<K extends keyof AppEventMap>(name: K, handler: Handler<K>): void {
    this.handlers.get(name)?.delete(handler);
  }
}
