import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  output,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { offlineTextConst } from '@/wiring/offlineTextConst';
import { Icon } from '../icon/icon';
import type { IconName } from '../icon/icons';
import { LoadingCircle } from '../loading/loadingCircle';
import type { LoadState } from './pageLoad';

/**
 * Shows a list or page in one of its four load states. The content is the filled one:
 * `<sv-page-state [state]="customers.state()" emptyText="No customers yet" (retry)="customers.reload()">…`
 */
@Component({
  selector: 'sv-page-state',
  templateUrl: './pageState.html',
  styleUrl: './pageState.scss',
  imports: [MatButton, Icon, LoadingCircle],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PageState {
  readonly state = input.required<LoadState>();
  readonly emptyText = input('Nothing here yet');
  readonly emptyIcon = input<IconName>('inbox');
  readonly failedText = input("This couldn't be loaded");
  readonly retry = output<void>();

  private readonly network = inject(NetworkService);
  protected readonly reason = computed(() =>
    this.network.isOfflineApp() ? offlineTextConst : this.failedText(),
  );

  constructor() {
    // The signal is back, and what was done without it has been sent.
    const retry = () => this.state() === 'failed' && this.retry.emit();
    inject(AppEvents).on('syncComplete', retry, inject(DestroyRef));
  }
}
