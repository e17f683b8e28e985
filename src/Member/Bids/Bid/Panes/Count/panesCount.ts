import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { UIRouterGlobals } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { RowEdits } from '@/common/Forms/rowEdits';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import type { SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { Field } from '@/common/Widgets/field/field';
import { HelpButton } from '@/common/Widgets/helpButton/helpButton';
import { IntInput } from '@/common/Widgets/numberInput/intInput';
import { RowEditor } from '@/common/Widgets/rowEditor/rowEditor';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { PaneLists } from '@/domain/Bids/Panes/paneLists';
import { noCounts, paneCounts, problemOf, windowTypeOf, windowTypes } from '@/domain/Bids/Panes/paneRules';
import { PricedCounts } from '@/domain/Bids/Panes/pricedCounts';
import type { PaneLine, WindowFloor } from '@/domain/Bids/Records/windowRows';
import { WindowReportService } from '@/domain/Bids/Trades/windowReportService';
import { BidShell } from '../../bidShell';
import { WriteBatch } from '../../Measuring/writeBatch';

/** Adds, changes or deletes one pane-count line. */
@Component({
  selector: 'sv-panes-count',
  templateUrl: './panesCount.html',
  styleUrl: './panesCount.scss',
  imports: [Field, FilterSelect, FormsModule, HelpButton, IntInput, RowEditor],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PanesCountController {
  protected readonly history = inject(HistoryService);
  private readonly service = inject(WindowReportService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly panes = inject(PaneLists);
  private readonly pricedCounts = inject(PricedCounts);
  private readonly shell = inject(BidShell);
  private readonly network = inject(NetworkService);
  private readonly params = inject(UIRouterGlobals).params;

  protected readonly pane = signal(this.params['pane'] as PaneLine);
  protected readonly floors = (this.params['floors'] ?? []) as WindowFloor[];
  protected readonly paneCounts = paneCounts;
  protected readonly windowTypes = windowTypes;
  protected readonly windowTypeOf = windowTypeOf;
  /** After an unclear ending a new line may only be sent again as it is, or it would be added twice. */
  protected readonly newLine = new WriteBatch();

  private readonly edits = new RowEdits<PaneLine>();
  private stored = this.pane();

  constructor() {
    this.edits.watch([this.stored]);
  }

  protected floorOf(line: PaneLine): WindowFloor | undefined {
    return this.floors.find(({ id }) => id === line.report_floor_id);
  }

  protected readonly savePaneCount = (line: PaneLine) => {
    const send = (changed: PaneLine) =>
      this.whileCounting(changed, () =>
        this.service.savePaneCount({ paneInfo: { ...changed, floor: this.floorOf(changed)?.floorName } }),
      );
    return this.saving.run({
      check: () => {
        const problem = problemOf(line);
        if (problem) this.modals.openErrorModal(problem);
        return !problem;
      },
      write: () =>
        line.id ? this.change(line, send) : this.newLine.send([{ key: 'line', send: () => send(line) }]),
      leave: () => this.history.goBack(),
    });
  };

  /** The line travels whole, on top of what a colleague may have counted since. */
  private async change(
    line: PaneLine,
    send: (changed: PaneLine) => Promise<SaveResult>,
  ): Promise<SaveResult> {
    const floors = this.network.isOfflineApp()
      ? []
      : await this.panes.getFloors(this.shell.bid().id, this.floors);
    this.stored = floors.flatMap(({ options }) => options).find(({ id }) => id === line.id) ?? this.stored;
    const [whole] = this.edits.onto([this.stored], [line]);
    // From now on, changes are those against the line as it is stored.
    this.pane.set(whole);
    return this.edits.save([whole], ([changed]) => send(changed));
  }

  private whileCounting(line: Partial<PaneLine>, write: () => Promise<SaveResult>): Promise<SaveResult> {
    return this.pricedCounts.whileCounting(this.shell.bid().id, line, write);
  }

  protected readonly delete = (line: PaneLine) =>
    this.saving.run({
      busyText: 'Deleting',
      failureText: 'The line could not be deleted. Please try again.',
      check: () => this.modals.openOkCancelModal('Delete Line?').result,
      write: () =>
        this.whileCounting({ id: line.id, ...noCounts }, () => this.service.delete({ id: line.id! })),
      leave: () => this.history.goBack(),
    });
}
