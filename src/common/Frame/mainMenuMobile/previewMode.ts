import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import type { StateName } from '@/wiring/stateName';
import { bidSelectConst } from '@/wiring/storageKeys';

/**
 * The header while a proposal is previewed: "Set Layout" stands in its centre and leads to the layout view, from
 * where the way back leads to the preview first.
 */
@Injectable()
export class PreviewMode {
  private readonly events = inject(AppEvents);
  private readonly history = inject(HistoryService);
  private readonly storage = inject(LocalStorageService);
  private readonly preview = signal<'none' | 'single' | 'combined'>('none');

  readonly isLayout = signal(false);
  readonly isCombined = computed(() => this.preview() === 'combined');
  readonly showSetLayout = computed(() => this.preview() !== 'none' && !this.isLayout());

  constructor() {
    const previews = {
      'To Preview': 'single',
      'To Combined Preview': 'combined',
      'To Other': 'none',
    } as const;
    this.events.on('preview', (to) => this.show(previews[to]), inject(DestroyRef));
  }

  setLayout(): void {
    this.isLayout.set(true);
    this.events.emit('showLayout');
  }

  /** True when the step back was one of the preview's own. */
  goBack(): boolean {
    const preview = this.preview();
    if (this.isLayout()) {
      this.isLayout.set(false);
      this.events.emit('showPreview');
    } else if (preview !== 'none') {
      this.events.emit('preview', 'To Other');
      if (preview === 'combined') void this.history.goBack();
      else void this.history.goToNoHistory(this.proposalState());
    }
    return preview !== 'none';
  }

  private show(preview: 'none' | 'single' | 'combined'): void {
    this.preview.set(preview);
    this.isLayout.set(false);
  }

  private proposalState(): StateName {
    const isJanitorial = this.storage.get(bidSelectConst)?.selectedModule === 'Janitorial';
    return isJanitorial ? 'member.bids.bid.proposal' : 'member.bids.bid.proposal2';
  }
}
