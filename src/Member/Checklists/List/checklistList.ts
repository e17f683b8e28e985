/*
 * Shows one tab's checklists page by page and opens the one that is clicked. The parent's filters,
 * its place and the tab are condensed into a selection; when its contents change the list is
 * refreshed, and each page is then asked of the server or, offline, cut from rows cached on the
 * phone. Before a checklist is opened, the filters and the scroll position are saved so that the
 * way back can restore them. A sync drops the cached rows and has the list read again.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { PagedList } from '@/common/Lists/pagedList';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { onChange } from '@/common/Utils/onChange';
import { runOnce } from '@/common/Utils/runOnce';
import { defaultRowHeight, type RowHeight } from '@/common/Widgets/list/listLine';
import { ListRow } from '@/common/Widgets/list/listRow';
import { PagedListView } from '@/common/Widgets/list/pagedListView';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import type { ShownChecklist } from '@/domain/Checklists/checklist';
import { ChecklistService } from '@/domain/Checklists/checklistService';
import { SavedList } from '@/domain/Tasks/lists/savedList';
import { ChecklistsCtrl } from '../checklists';
import { ChecklistLine } from './checklistLine';
import { ChecklistOpener } from './checklistOpener';
import { filterCachedChecklists, selectChecklists, type ChecklistSelection } from './checklistSelection';
import { ChecklistsListMainCtrl } from './checklistsListMain';

const threeLines: RowHeight = { usual: 92, narrow: 152 };

/** The list of blueprints, of checklists in progress or of results; its state's name says which. */
@Component({
  selector: 'sv-checklist-list',
  template: `
    <sv-paged-list [pages]="list" [startAt]="startAt" [rowHeight]="rowHeight" (rowClick)="open($event)">
      <sv-checklist-line *svListRow="let row of list" [checklist]="row" [isOfTicket]="!!ticketId" />
    </sv-paged-list>
    <sv-loading-circle [loading]="isStarting() || open.busy()" includeOverlay />
  `,
  styleUrl: '../../../domain/Tasks/lists/taskList.scss',
  imports: [ChecklistLine, ListRow, LoadingCircle, PagedListView],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChecklistListCtrl {
  private readonly main = inject(ChecklistsListMainCtrl);
  private readonly user = inject(ChecklistsCtrl).user;
  private readonly checklists = inject(ChecklistService);
  private readonly opener = inject(ChecklistOpener);
  private readonly savedList = inject(SavedList);
  private readonly network = inject(NetworkService);
  private readonly history = inject(HistoryService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly view = viewChild.required(PagedListView);

  /**
   * Read once, not followed: this component keeps the tab it was created with, even when the
   * parent's tab changes.
   */
  private readonly tab = this.main.tab();
  protected readonly ticketId = this.main.place.ticket?.id;
  /** Blueprints have two lines, what was worked on three. */
  protected readonly rowHeight = this.tab.kind === 'blueprint' ? defaultRowHeight : threeLines;
  protected readonly startAt = this.savedList.takeTopIndex();
  protected readonly isStarting = signal(true);
  protected readonly list = new PagedList<ShownChecklist>({
    pageSize: 20,
    // The circle goes when the first page settles, even if it failed.
    fetchPage: (start, end) => this.getPage(start, end).finally(() => this.isStarting.set(false)),
  });

  /**
   * A computed hands out the same object until something it read changes. selectOffline relies on
   * that when it compares selections by identity.
   */
  private readonly selection = computed(() =>
    selectChecklists(this.tab, this.main.place, this.main.filters(), this.user),
  );
  /** Offline, all pages of one selection are cut from the same rows. */
  private offline?: { selection: ChecklistSelection; rows: readonly ShownChecklist[] };
  /** Read once per visit or sync. */
  private cached?: readonly ShownChecklist[];

  constructor() {
    this.main.initMenu();
    // Compared as text, because a change of filters builds a new selection object even when its
    // values are the same.
    onChange(
      () => JSON.stringify(this.selection()),
      () => void this.list.refresh(),
    );
    inject(AppEvents).on('syncComplete', () => this.readAgain(), this.destroyRef);
  }

  /**
   * A row whose screen can't be found, or that the user may not see, simply doesn't open.
   */
  protected readonly open = runOnce(async (row: ShownChecklist) => {
    const screen = await this.opener.screenOf(row, this.ticketId).catch(() => undefined);
    // Finding the screen may take a while, and a user who has left the list by then must not be
    // pulled elsewhere.
    if (!screen || this.destroyRef.destroyed) return;
    // A ticket's checklists in progress are few.
    if (!this.ticketId || this.tab.kind !== 'inProgress') {
      this.savedList.save({ filters: this.main.filters(), listType: 'checklist' });
      this.savedList.saveTopIndex(this.view().topIndex());
    }
    // Saved before the move, while the view can still tell its top row; if the move doesn't
    // happen, nothing may be left for a later list to pick up.
    if (!(await this.history.go(...screen))) this.savedList.forget();
  });

  private readAgain(): void {
    // Both must go: the selection is unchanged by a sync, so rows left in either field would be
    // served again.
    this.offline = this.cached = undefined;
    void this.list.readAgain();
  }

  private async getPage(start: number, end: number): Promise<readonly ShownChecklist[]> {
    // In a customer's lists the building is put into the filters late, so the selection is read
    // only after this wait.
    await this.main.ready;
    const selection = this.selection();
    // Rows are counted from 1 and the end is included: 21 to 40 becomes slice(20, 40).
    if (this.network.isOfflineApp()) return (await this.selectOffline(selection)).slice(start - 1, end);
    return this.checklists.getChecklistsInRange({ ...this.checklists.asker(), start, end, ...selection });
  }

  private async selectOffline(selection: ChecklistSelection): Promise<readonly ShownChecklist[]> {
    if (this.offline?.selection !== selection) {
      // Another selection filters the same cached rows again without a new read.
      this.cached ??= await this.checklists.getChecklistsByUser(this.checklists.asker());
      const rows = filterCachedChecklists(this.cached, this.tab, selection, this.user.userAccessId);
      this.offline = { selection, rows };
    }
    return this.offline.rows;
  }
}
