import { inject, Injectable } from '@angular/core';
import {
  equals,
  StateService,
  TransitionService,
  UIRouterGlobals,
  type Transition,
  type TransitionOptions,
} from '@uirouter/angular';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import type { StateName } from '@/wiring/stateName';
import { listViewReturnConst, scheduleCreateConst, type HistoryEntry } from '@/wiring/storageKeys';
import { listPages, scheduleCreateStates } from './listPages';
import { plainParams } from './plainParams';
import { screenChangeOrder } from './screenChangeOrder';
import { StoredHistory } from './storedHistory';

const skipsHistory = { noHistory: true };

/** Moves between screens, and keeps the app's own way back. The web view's history is never used. */
@Injectable({ providedIn: 'root' })
export class HistoryService {
  private readonly states = inject(StateService);
  private readonly globals = inject(UIRouterGlobals);
  private readonly storage = inject(LocalStorageService);
  private readonly stored = inject(StoredHistory);
  private entries: readonly HistoryEntry[] = this.stored.read();
  private noHistory = false;

  constructor() {
    inject(TransitionService).onSuccess({}, (change) => this.record(change), {
      priority: screenChangeOrder.history,
    });
  }

  /** Oldest first. */
  getHistory(): readonly HistoryEntry[] {
    return this.entries;
  }

  setHistory(entries: readonly HistoryEntry[]): void {
    this.entries = entries;
    this.stored.write(entries);
  }

  pushHistory(entry: HistoryEntry): void {
    this.setHistory([...this.entries, entry]);
  }

  popHistory(): HistoryEntry | undefined {
    const last = this.entries.at(-1);
    this.setHistory(this.entries.slice(0, -1));
    return last;
  }

  clearHistory(): void {
    this.setHistory([]);
  }

  /** The one way to another screen. False when the change was refused, or replaced by another one. */
  async go(state: StateName, params?: object, options?: TransitionOptions): Promise<boolean> {
    try {
      await this.states.go(state, params, options);
      return true;
    } catch {
      // The router logs real errors itself.
      return false;
    }
  }

  /** Destroys the current screen and creates it again. */
  async reload(): Promise<void> {
    await this.states.reload().catch(() => undefined);
  }

  async goBack(): Promise<void> {
    const last = this.popHistory();
    if (last) await this.goToNoHistory(last.name, last.params);
    else await this.go('authenticate.login');
  }

  /** Navigates without a history entry for the current screen. Settles when the change has ended. */
  async goToNoHistory(state: StateName, params?: object, options?: TransitionOptions): Promise<void> {
    // Marked on the change itself: if it fails or is overtaken, the next one must still leave its entry.
    await this.go(state, params, { ...options, custom: skipsHistory });
  }

  /** Gives up the change to another screen, if that one hasn't opened yet. */
  async stay(): Promise<void> {
    // With its parameters as they came: those that `setCurrentParam` has changed would load the screen again.
    const shown = this.globals.successfulTransitions.peekTail() as Transition | undefined;
    if (shown) await this.go(shown.to().name as StateName, shown.params());
  }

  /** The next change of screen leaves no entry. */
  setNoHistory(): void {
    this.noHistory = true;
  }

  /** Sets a parameter for when the user comes back to the current screen, such as its scroll position. */
  setCurrentParam(name: string, value: unknown): void {
    this.globals.params[name] = value;
  }

  shouldAdd(entered: string, left: string): boolean {
    return (
      left !== '' &&
      !this.noHistory &&
      !entered.includes('login') &&
      !left.includes('authenticate.login') &&
      !entered.includes('emptyState') &&
      !left.includes('emptyState')
    );
  }

  private record(change: Transition): void {
    const entered = change.to().name ?? '';
    const left = { name: change.from().name as StateName, params: plainParams(this.globals.params) };
    const isSkipped = change.options().custom === skipsHistory || this.isReload(change);

    if (entered === 'authenticate.login') this.clearHistory();
    else if (this.shouldAdd(entered, left.name) && !isSkipped) this.pushHistory(left);
    this.noHistory = false;

    if (listPages.includes(left.name)) this.storage.set(listViewReturnConst, left);
    if (!scheduleCreateStates.includes(entered)) this.storage.remove(scheduleCreateConst);
  }

  /** A reload, as after a sync, gets no history entry: going back to it would seem to do nothing. */
  private isReload(change: Transition): boolean {
    return change.to() === change.from() && equals(change.params('to'), { ...this.globals.params });
  }
}
