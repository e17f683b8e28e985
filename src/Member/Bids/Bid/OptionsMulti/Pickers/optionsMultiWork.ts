/*
 * Offers worktypes to add, with a frequency where the trade has them, and writes the choice to the
 * building or to an area. The lists come with the route's parameters, so nothing is loaded here.
 * The two selects fill the signals, `isComplete` judges them and `addWork` sends their ids.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { Field } from '@/common/Widgets/field/field';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import type { BidWorktype, Frequency } from '@/domain/Bids/Records/bidWork';
import { WorkWrites } from '@/domain/Bids/Work/workWrites';
import { WorkOptions } from '../workOptions';
import type { WorkPickerParams } from './pickerParams';

/** Adds a worktype to the building or to an area. */
@Component({
  selector: 'sv-options-multi-work',
  template: `
    <div class="svPage">
      <div class="svCard">
        <sv-field label="Work">
          <sv-filter-select
            label="Work"
            placeholder="Select work..."
            displayKey="description"
            hideSearch
            [items]="params.worktypes"
            [(value)]="worktype"
          />
        </sv-field>
        @if (params.frequencies; as frequencies) {
          <sv-field label="Frequency">
            <sv-filter-select
              label="Frequency"
              placeholder="Select frequency..."
              displayKey="name"
              hideSearch
              [items]="frequencies"
              [(value)]="frequency"
            />
          </sv-field>
        }
      </div>
      <button matButton="filled" (click)="addWork()">Add</button>
    </div>
  `,
  styleUrl: './pickers.scss',
  imports: [Field, FilterSelect, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsMultiWorkController {
  private readonly options = inject(WorkOptions);
  private readonly writes = inject(WorkWrites);
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);

  /**
   * A shallow copy, so that parameters set later on the router's object don't show up here. The
   * cast checks nothing at run time: whoever opens this screen must pass what `WorkPickerParams`
   * asks for.
   */
  protected readonly params = { ...inject(UIRouterGlobals).params } as unknown as WorkPickerParams;
  /**
   * Without an area, `bidInfo` may be null or undefined. Both become undefined here, which stands
   * for the whole building.
   */
  private readonly place = this.options.placeOf(this.params.bidInfo ?? undefined);
  protected readonly worktype = signal<BidWorktype | undefined>(undefined);
  protected readonly frequency = signal<Frequency | undefined>(undefined);

  constructor() {
    this.options.setAddMenu(() => this.addWork(), this.params.bidInfo?.areaName);
  }

  protected addWork(): Promise<void> {
    return this.saving.run({
      failureText: 'Failed to Add Work',
      check: () => this.isComplete(),
      // The `!` relies on `check`, which refuses a missing worktype. In a trade without
      // frequencies the last argument is undefined.
      write: () => this.writes.addWorktype(this.place, this.worktype()!.id, this.frequency()?.id),
      leave: () => this.history.goBack(),
    });
  }

  private isComplete(): boolean {
    // The messages are gathered, so that the user learns of both gaps at once. An empty text means
    // that nothing is missing.
    let errors = this.worktype() ? '' : 'Select Work<br>';
    // A frequency is required on the same condition on which the template offers the select. If
    // `frequencies` is null or undefined, the user is not asked for one.
    if (this.params.frequencies && !this.frequency()) errors += 'Select Frequency<br>';
    if (errors) this.modals.openErrorModal(errors);
    return !errors;
  }
}
