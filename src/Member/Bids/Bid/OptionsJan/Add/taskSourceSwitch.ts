/*
 * Offers the standard and custom screens as two choices and, on a change, opens the other one for
 * the same area. It doesn't provide AddToArea, so an injector above it has to.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { HistoryService } from '@/common/Navigation/historyService';
import { ChoiceButtons } from '../../Measuring/choiceButtons';
import { AddToArea } from './addToArea';

/**
 * Each code is also the last part of a route name: 'areasAddCustomTask' leads to
 * member.bids.bid.areasAddCustomTask. Rename a code only together with its route.
 */
type Screen = 'areasAddTask' | 'areasAddCustomTask';

/** Changes between the two screens that add a janitorial task. They share one step in the history. */
@Component({
  selector: 'sv-task-source-switch',
  template: `
    <sv-choice-buttons
      label="Kind of task"
      [choices]="choices"
      [value]="current()"
      (valueChange)="go($event)"
    />
  `,
  imports: [ChoiceButtons],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TaskSourceSwitch {
  readonly current = input.required<Screen>();

  private readonly history = inject(HistoryService);
  private readonly areaInfo = inject(AddToArea).area.areaInfo;

  protected readonly choices: { code: Screen; name: string }[] = [
    { code: 'areasAddTask', name: 'Standard' },
    { code: 'areasAddCustomTask', name: 'Custom' },
  ];

  protected go(screen: Screen): void {
    // The areaInfo goes along so that the next screen opens on the same area.
    void this.history.goToNoHistory(`member.bids.bid.${screen}`, { areaInfo: this.areaInfo });
  }
}
