import { inject, Injectable } from '@angular/core';
import {
  equals,
  RejectType,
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

/** Set on a change of screen that leaves no history entry. */
interface SkipsHistory {
  noHistory?: true;
  /** Of a step back: the entry that it leads to. */
  entry?: HistoryEntry;
}

const optionsOf = (change: Transition) => change.options().custom as SkipsHistory;

const isStepBack = (change: Transition): boolean => !!optionsOf(change).entry;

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
    const transitions = inject(TransitionService);
    transitions.onSuccess({}, (change) => this.record(change), { priority: screenChangeOrder.history });
    // Runs last, when nothing can refuse the change any more.
    const overtake = (change: Transition) => {
      // A second step back passes over the first one's screen.
      if (!optionsOf(change).entry) this.keepUnopened();
    };
    transitions.onBefore({}, overtake, { priority: -10_000 });
    // A browser may lack the screen's code until the signal returns.
    transitions.onError({}, (change) => {
      const { entry } = optionsOf(change);
      if (entry && change.error().type === RejectType.ERROR) this.pushHistory(entry);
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
    if (last) await this.go(last.name, last.params, { custom: { noHistory: true, entry: last } });
    else await this.go('authenticate.login');
  }

  /** Navigates without a history entry for the current screen. Settles when the change has ended. */
  async goToNoHistory(state: StateName, params?: object, options?: TransitionOptions): Promise<void> {
    // Marked on the change itself: if it fails or is overtaken, the next one must still leave its entry.
    await this.go(state, params, { ...options, custom: { noHistory: true } });
  }

  /** Gives up the change to another screen, if that one hasn't opened yet. */
  async stay(): Promise<void> {
    // With its parameters as they came: those that `setCurrentParam` has changed would load the screen again.
    const shown = this.globals.successfulTransitions.peekTail() as Transition | undefined;
    this.keepUnopened();
    if (shown) await this.go(shown.to().name as StateName, shown.params());
  }

  /**
   * The screen to open once the page is loaded anew: the one on show, or that of a change which has failed. The user
   * can make a step back again then.
   */
  leaveForReload(failed?: Transition): HistoryEntry {
    const { current, params } = this.globals;
    if (!failed || isStepBack(failed))
      return { name: current.name as StateName, params: plainParams(params) };
    this.record(failed);
    return { name: failed.to().name as StateName, params: plainParams(failed.params('to')) };
  }

  urlOf({ name, params }: HistoryEntry): string | null {
    return this.states.href(name, params);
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

  /** A step back that is given up while its screen is loading can be made again. */
  private keepUnopened(): void {
    const entry = this.globals.transition && optionsOf(this.globals.transition).entry;
    if (entry) this.pushHistory(entry);
  }

  private record(change: Transition): void {
    const entered = change.to().name ?? '';
    const left = { name: change.from().name as StateName, params: plainParams(this.globals.params) };
    const isSkipped = optionsOf(change).noHistory || this.isReload(change);

    if (entered === 'authenticate.login') this.clearHistory();
    else if (this.shouldAdd(entered, left.name) && !isSkipped) this.pushHistory(left);
    this.noHistory = false;

    if (listPages.includes(left.name)) this.storage.set(listViewReturnConst, left);
    if (!scheduleCreateStates.includes(entered)) this.storage.remove(scheduleCreateConst);
  }

  /** A reload gets no history entry: going back to it would seem to do nothing. */
  private isReload(change: Transition): boolean {
    return change.to() === change.from() && equals(change.params('to'), { ...this.globals.params });
  }
}
