/*
 * Shows the pane lines of the chosen floor and passes each tap on plus or minus to
 * `PanesFormStore`, which holds the floors, the notes and whether a save is running. The chosen
 * floor is kept as a name, from which `floor` and then `lines` are derived. On the way to the
 * notes editor that name is put into storage, so that the screen opens on the same floor when the
 * user comes back.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { toFailure } from '@/common/Requests/requestFailure';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { HelpButton } from '@/common/Widgets/helpButton/helpButton';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import type { PaneCountField, PaneLine } from '@/domain/Bids/Records/windowRows';
import { panesSelectedFloorConst } from '@/wiring/storageKeys';
import { listHeader } from '../../Measuring/viewHeaders';
import { countOf, paneCounts, windowTypeOf } from '@/domain/Bids/Panes/paneRules';
import { PanesFormStore } from './panesFormStore';

/** A save that is answered sooner dims no button, which would flicker and slow down each tap. */
const dimAfter = 200;

/** Counts the panes of one floor at a time with plus and minus. Every tap is saved. */
@Component({
  selector: 'sv-panes-form',
  templateUrl: './panesForm.html',
  styleUrl: './panesForm.scss',
  imports: [FilterSelect, HelpButton, Icon, MatButton, PageState],
  providers: [PanesFormStore],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PanesFormController {
  protected readonly store = inject(PanesFormStore);
  private readonly history = inject(HistoryService);
  private readonly storage = inject(LocalStorageService);
  private readonly saving = inject(ScreenSave);
  private readonly online = inject(OnlineGuard);

  protected readonly paneCounts = paneCounts;
  protected readonly countOf = countOf;
  protected readonly windowTypeOf = windowTypeOf;

  /**
   * Taken out of storage as it is read, so a later visit that doesn't come from the notes starts
   * with the first floor.
   */
  protected readonly floorName = signal(this.storage.takeOnce(panesSelectedFloorConst));
  /** A bid's floors never change, so a tap needn't redraw the drop-down. */
  protected readonly choices = computed(
    () =>
      (this.store.floors.value() ?? []).map(({ id, floorName }) => ({
        id,
        floorName,
        displayName: `${floorName} Floor`,
      })),
    { equal: (before, now) => before.length === now.length },
  );
  /**
   * Without a name the first floor is chosen. A name that no floor has gives undefined, and so
   * does every name until the floors have loaded.
   */
  protected readonly floor = computed(() => {
    const name = this.floorName();
    return name ? this.choices().find((floor) => floor.floorName === name) : this.choices().at(0);
  });
  /**
   * Read from the store and not from `choices`, which keeps its old value while the number of
   * floors is the same and so wouldn't show new counts.
   */
  protected readonly lines = computed(
    () => this.store.floors.value()?.find(({ id }) => id === this.floor()?.id)?.options,
  );

  protected readonly isSlow = signal(false);
  /** The line whose Panes button was tapped in vain, until the next tap. */
  protected readonly missedLine = signal<string | undefined>(undefined);

  constructor() {
    inject(MemberFrame).fill(listHeader('Pane Counts'));
    // The clean-up runs before the effect runs again. A save answered after 150 ms clears the
    // timer in time and dims nothing; one that takes 500 ms dims the buttons from 200 ms on, until
    // the store is no longer busy.
    effect((onCleanup) => {
      if (!this.store.isBusy()) return this.isSlow.set(false);
      const timer = setTimeout(() => this.isSlow.set(true), dimAfter);
      onCleanup(() => clearTimeout(timer));
    });
  }

  protected updateCount({ id }: PaneLine, field: PaneCountField, step: 1 | -1): void {
    if (!id) return;
    // Only a tap on Panes is dropped while a save is running, and its line is marked instead. Taps
    // on the other fields go to the store even then.
    const isMissed = field === 'panes' && this.store.isBusy();
    this.missedLine.set(isMissed ? id : undefined);
    if (!isMissed) void this.store.updateCount(id, field, step);
  }

  protected updateNotes(): Promise<void> {
    // The notes must be there before the second function runs, because it hands their value to the
    // editor.
    return this.saving.leaveAfter(
      () => this.hasNotes(),
      () => {
        const floor = this.floor();
        if (floor) this.storage.set(panesSelectedFloorConst, floor.floorName);
        const obj = { id: this.store.bidId, notes: this.store.notes.value() };
        return this.history.go('member.bids.bid.panesNotes', { obj, service: 'WindowReportService' });
      },
    );
  }

  /** Without them the editor would start empty, and its "Save" would wipe the stored ones. */
  private async hasNotes(): Promise<boolean> {
    const { notes } = this.store;
    // Tries once more if the notes haven't loaded, or failed to. The state is then read again, as
    // the reload may have failed too; in that case the user sees why and stays on this screen.
    if (notes.state() !== 'filled') await notes.reload();
    if (notes.state() === 'filled') return true;
    this.online.showFailure(toFailure(notes.failure()), "The notes couldn't be loaded. Please try again.");
    return false;
  }
}
