/*
 * Lists an area's items and edits one at a time as a draft. Opening an item copies its row from
 * the shared AreaOptions into the draft; saving compares the draft with the row as it stands then,
 * and sends only the count, wordings and frequencies that differ or were left unclear by an
 * earlier try. Each write that is taken changes the shared row, so the list and the next
 * comparison both start from it. ScreenSave runs the check, the write and the leaving of the
 * editor.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { UnclearFields } from '@/common/Forms/unclearFields';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { Field } from '@/common/Widgets/field/field';
import { GrowTextArea } from '@/common/Widgets/growTextArea/growTextArea';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { RowEditor } from '@/common/Widgets/rowEditor/rowEditor';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { countOf, isCounted } from '@/domain/Bids/Areas/itemCount';
import { itemTable } from '@/domain/Bids/Areas/itemLists';
import type { Frequency, ItemTask } from '@/domain/Bids/Records/bidWork';
import { hasAll } from '../hasAll';
import { oneTo } from '../taskRules';
import { AreaOptions } from '../View/areaOptions';
import type { ItemWithTasks } from '../View/areaOptionsReader';
import { whenTaken } from '../whenTaken';

interface ItemTaskDraft {
  id: string;
  taskdesc: string;
  selectedFrequency?: Frequency;
}

/**
 * A copy of a row, so a new count or wording in the editor leaves the shared list alone until it
 * is saved.
 */
interface ItemDraft {
  id: string;
  name: string;
  count?: number;
  tasks: ItemTaskDraft[];
}

/** The fixtures of a janitorial area, with their counts and tasks. */
@Component({
  selector: 'sv-options-jan-items',
  templateUrl: './optionsJanItems.html',
  styleUrl: './optionsJanItems.scss',
  imports: [Field, FilterSelect, FormsModule, GrowTextArea, Icon, MatButton, PageState, RowEditor],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsJanItemsController {
  protected readonly options = inject(AreaOptions);
  private readonly service = inject(AreaTaskService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  /**
   * Fields named here are sent again even if the draft equals the stored row. It lives as long as
   * the component, so a second try still knows about the first.
   */
  private readonly unclear = new UnclearFields();

  /** The items of stairwells aren't counted, added or deleted. */
  protected readonly isFixed = this.options.area.kind === 'stairwells';
  protected readonly numbers = oneTo(150);
  protected readonly selectedItem = signal<ItemDraft | undefined>(undefined);

  constructor() {
    this.options.setMenu();
  }

  /** The star marks a count of the user's own. */
  protected titleOf(item: ItemWithTasks): string {
    // An item "Sink" with a count of 3 that the user set becomes "Sink (3) *". On a fixed area the
    // number is left out.
    const count = this.isFixed ? undefined : countOf(item);
    return `${item.itemdesc}${count === undefined ? '' : ` (${count})`}${isCounted(item) ? ' *' : ''}`;
  }

  protected edit(id: string): Promise<void> {
    return this.options.whenComplete(() => {
      // Looked up inside the callback, because the tasks may arrive only while whenComplete waits.
      // A row that is gone gives undefined, which leaves the editor closed.
      const item = this.options.rowOf('items', id);
      this.show(item && this.draftOf(item));
    });
  }

  protected show(item: ItemDraft | undefined): void {
    this.selectedItem.set(item);
    // Changes together with the draft: while it is true, AreaOptions puts off the reload that
    // follows a sync.
    this.options.isEditing.set(!!item);
  }

  protected readonly save = (draft: ItemDraft) =>
    this.saving.run({
      // Wording of only spaces fails the check. An item without tasks passes, since every is true
      // for an empty list.
      check: () =>
        hasAll(this.modals, {
          'Enter Task': draft.tasks.every((task) => task.taskdesc.trim()),
          'Select Frequency': draft.tasks.every((task) => task.selectedFrequency),
        }),
      write: () => this.write(draft),
      leave: () => this.show(undefined),
    });

  protected readonly remove = ({ id }: ItemDraft) =>
    this.saving.run({
      check: () => this.modals.openOkCancelModal('Delete item?').result,
      // The row leaves the list in whenTaken's callback, not when the request starts.
      write: () => whenTaken(this.service.deleteItem({ id }), () => this.options.removeRow('items', id)),
      leave: () => this.show(undefined),
      busyText: 'Deleting',
      failureText: 'The item could not be deleted. Please try again.',
    });

  private draftOf(item: ItemWithTasks): ItemDraft {
    return {
      id: item.id,
      name: `${isCounted(item) ? '* ' : ''}${item.itemdesc}`,
      count: countOf(item),
      tasks: item.taskData.map((task) => ({
        id: task.id,
        taskdesc: task.taskdesc,
        selectedFrequency: this.options.getFrequencyItem(task),
      })),
    };
  }

  /**
   * Sends the count first and waits for it, then starts the writes of all tasks together. An
   * undefined count is never sent.
   */
  private async write({ id, count: qty, tasks }: ItemDraft): Promise<SaveResult> {
    const writes: Promise<SaveResult>[] = [];
    // Not the editor's: an earlier try may have saved a part.
    const stored = this.options.rowOf('items', id);
    const before = stored && this.draftOf(stored);
    // With 3 stored and 5 in the draft, 5 is sent and userqty becomes "5". With 5 in both, it is
    // sent only if an earlier try left something unclear under this id.
    if (qty !== undefined && (qty !== before?.count || this.unclear.of(id).length)) {
      const counted = this.unclear.follow(id, { qty }, this.service.saveQuantity({ ...itemTable, id, qty }));
      // A failed count ends the save before any task is sent, so the tasks still differ from the
      // stored row on the next try.
      if ((await counted).outcome === 'failed') return counted;
      this.options.changeRow('items', id, { userqty: String(qty) });
      writes.push(counted);
    }
    return together([
      ...writes,
      ...tasks.flatMap((task) =>
        this.writeTask(
          id,
          task,
          before?.tasks.find((other) => other.id === task.id),
        ),
      ),
    ]);
  }

  /** Only what has changed: a colleague may have changed the rest. */
  private writeTask(
    itemId: string,
    { id, taskdesc, selectedFrequency }: ItemTaskDraft,
    before?: ItemTaskDraft,
  ): Promise<SaveResult>[] {
    // Reads the tasks when the write is taken, not when it is sent. Writes of several tasks run
    // side by side, and a list captured earlier would undo what another one has just shown.
    const showing = (fields: Partial<ItemTask>) => () => {
      const tasks = this.options.rowOf('items', itemId)?.taskData ?? [];
      const taskData = tasks.map((task) => (task.id === id ? { ...task, ...fields } : task));
      this.options.changeRow('items', itemId, { taskData });
    };
    const userfrequencyid = selectedFrequency?.frequencyid ?? '';
    const data = { id, userfrequencyid, reportid: this.options.area.bidId };
    // The prefix keeps a task's unclear fields apart from those of an item, whose key is the bare
    // id.
    const key = `task ${id}`;
    const unclear = this.unclear.of(key);
    const writes: Promise<SaveResult>[] = [];
    const send = (write: Promise<SaveResult>, fields: Partial<ItemTask>) =>
      writes.push(whenTaken(this.unclear.follow(key, fields, write), showing(fields)));
    if (taskdesc !== before?.taskdesc || unclear.includes('taskdesc')) {
      const wording = { table: 'Users_taskstoitems', type: 'item', id, taskDesc: taskdesc } as const;
      send(this.service.setTaskDesc(wording), { taskdesc });
    }
    // Without a before, both this and the wording count as changed, so both are sent.
    const hasFrequency = userfrequencyid === before?.selectedFrequency?.frequencyid;
    if (!hasFrequency || unclear.includes('userfrequencyid'))
      send(this.service.updateTaskItemFrequency({ ...itemTable, type: 'item', data }), { userfrequencyid });
    return writes;
  }
}
