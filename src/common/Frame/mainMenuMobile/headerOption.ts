import { CdkMenu, CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { Icon } from '@/common/Widgets/icon/icon';
import type { MenuOption } from '../headerContract';
import { headerAction } from './headerAction';

/** One of the two options on the right of the header: a button when it has an action, else a plain text. */
@Component({
  selector: 'sv-header-option',
  templateUrl: './headerOption.html',
  styleUrl: './headerOption.scss',
  imports: [CdkMenu, CdkMenuItem, CdkMenuTrigger, Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HeaderOption {
  readonly option = input.required<MenuOption>();
  /** The action has succeeded and the screen asked to be left then. */
  readonly goBack = output<void>();

  protected readonly isAdd = computed(() => this.option().innerText.trim() === '+');
  protected readonly action = headerAction(computed(() => this.option().click));

  protected async tap(argument?: unknown): Promise<void> {
    const succeeded = await this.action.run(argument);
    if (succeeded && this.option().goBack) this.goBack.emit();
  }
}
