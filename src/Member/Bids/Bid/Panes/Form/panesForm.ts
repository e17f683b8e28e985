import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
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
import { panesSelectedFloorConst } from '@/wiring/storageKeys';
import { listHeader } from '../../Measuring/viewHeaders';
import { countOf, paneCounts, windowTypeOf } from '../paneRules';
import { PanesFormStore } from './panesFormStore';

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

  protected readonly floorName = signal(this.storage.takeOnce(panesSelectedFloorConst));
  protected readonly floors = computed(() =>
    (this.store.floors.value() ?? []).map((floor) => ({ ...floor, displayName: `${floor.floorName} Floor` })),
  );
  protected readonly floor = computed(() => {
    const name = this.floorName();
    return name ? this.floors().find((floor) => floor.floorName === name) : this.floors().at(0);
  });

  constructor() {
    inject(MemberFrame).fill(listHeader('Pane Counts'));
  }

  protected updateNotes(): Promise<void> {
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
    if (notes.state() !== 'filled') await notes.reload();
    if (notes.state() === 'filled') return true;
    this.online.showFailure(toFailure(notes.failure()), "The notes couldn't be loaded. Please try again.");
    return false;
  }
}
