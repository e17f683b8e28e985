/*
 * Edits one pane-count line that the route hands over, and leaves the screen by way of
 * `ScreenSave` after a save or a deletion. A line with an id is saved as its changes, a line
 * without one as a whole. Both ways, and the deletion too, pass through `whileCounting`, which
 * tells `PricedCounts` of the counts being written.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { UIRouterGlobals } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { RowEdits } from '@/common/Forms/rowEdits';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import type { SaveResult } from '@/common/Requests/saveResult';
import { Field } from '@/common/Widgets/field/field';
import { HelpButton } from '@/common/Widgets/helpButton/helpButton';
import { IntInput } from '@/common/Widgets/numberInput/intInput';
import { RowEditor } from '@/common/Widgets/rowEditor/rowEditor';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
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
  private readonly pricedCounts = inject(PricedCounts);
  private readonly params = inject(UIRouterGlobals).params;

  protected readonly pane = this.params['pane'] as PaneLine;
  /**
   * Without the parameter there are no floors, and `floorOf` finds none.
   */
  protected readonly floors = (this.params['floors'] ?? []) as WindowFloor[];
  protected readonly paneCounts = paneCounts;
  protected readonly windowTypes = windowTypes;
  protected readonly windowTypeOf = windowTypeOf;
  /** After an unclear ending a new line may only be sent again as it is, or it would be added twice. */
  protected readonly newLine = new WriteBatch();

  private readonly edits = new RowEdits<PaneLine>();
  private readonly bidId = inject(BidShell).bid().id;

  constructor() {
    // Has to happen before the user can type, since `changesOf` needs the line as it was when the
    // screen opened.
    this.edits.watch([this.pane]);
  }

  protected floorOf(line: PaneLine): WindowFloor | undefined {
    return this.floors.find(({ id }) => id === line.report_floor_id);
  }

  protected readonly savePaneCount = (line: PaneLine) =>
    this.saving.run({
      // The problem is shown in a dialog, and the answer is then false.
      check: () => {
        const problem = problemOf(line);
        if (problem) this.modals.openErrorModal(problem);
        return !problem;
      },
      // With an id, a line whose panes went from 4 to 6 is sent as the id and `panes`, so that the
      // screen's older values don't overwrite what a colleague has changed. A new line goes
      // through `newLine` under one fixed key, by which a repeated save is known as the same
      // write.
      write: () =>
        line.id
          ? this.edits.save([line], () => this.send({ id: line.id, ...this.edits.changesOf(line) }))
          : this.newLine.send([{ key: 'line', send: () => this.send(this.withFloor(line)) }]),
      leave: () => this.history.goBack(),
    });

  /**
   * Adds the floor's name to a copy, so the line in the form stays as it is. With no matching
   * floor the name is undefined.
   */
  private withFloor(line: PaneLine): PaneLine {
    return { ...line, floor: this.floorOf(line)?.floorName };
  }

  private send(paneInfo: Partial<PaneLine>): Promise<SaveResult> {
    const rest = { shown: {}, asked: { reportId: this.bidId } };
    return this.whileCounting(paneInfo, () => this.service.savePaneCount({ paneInfo }, rest));
  }

  private whileCounting(line: Partial<PaneLine>, write: () => Promise<SaveResult>): Promise<SaveResult> {
    return this.pricedCounts.whileCounting(this.bidId, () => line, write);
  }

  protected readonly delete = (line: PaneLine) =>
    this.saving.run({
      busyText: 'Deleting',
      failureText: 'The line could not be deleted. Please try again.',
      // Gives the dialog's result, so the deletion waits for the user's answer.
      check: () => this.modals.openOkCancelModal('Delete Line?').result,
      // A deleted line is reported with its counts replaced by `noCounts`, since nothing of it
      // remains to be counted. The line must have an id here, so a new one can't be deleted.
      write: () =>
        this.whileCounting({ id: line.id, ...noCounts }, () => this.service.delete({ id: line.id! })),
      leave: () => this.history.goBack(),
    });
}
