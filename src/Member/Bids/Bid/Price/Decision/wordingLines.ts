import { inject, Injectable, signal, type WritableSignal } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { RowEdits } from '@/common/Forms/rowEdits';
import { ScreenSave } from '@/common/Forms/screenSave';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import type { LiveAction, WholeAction, WriteAction } from '@/common/Requests/serverActions';
import { msg } from '@/common/Utils/msg';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import type { Frequency } from '@/domain/Bids/Records/bidWork';
import type { Fields } from '@/domain/Bids/Records/wire';
import { WorksheetLists, type WorksheetKey } from '@/domain/Bids/Worksheets/worksheetLists';
import { BidShell } from '../../bidShell';
import type { WordingOption } from './wordingText';

/** A paragraph or more of the bid's proposal, with the price that it names. */
export interface WorktypeWording {
  id: string;
  wording?: string | null;
  /** Free text. */
  price?: string | null;
  /** Whether the major symbol stands before the price, or the minor one behind it. */
  currency_symbol?: 'none' | 'major' | 'minor';
  price_unit?: string | null;
  unit?: 'none' | 'visit' | 'area';
  [field: string]: unknown;
}

/** What a trade brings to the Decision view. */
export interface WordingSetup {
  /** Its ready-made paragraphs. */
  options: readonly WordingOption[];
  /** In trades whose paragraphs say how often. */
  frequencies?: readonly Frequency[];
  /** The positions of those ticked, where they stay ticked for the next line. */
  ticked?: WritableSignal<ReadonlySet<number>>;
  /** Prices are never per area. */
  hidesAreaUnit?: boolean;
}

const lostText = 'A colleague has deleted a description that you have changed:';

/** All of it, so that it can be entered again. */
const textOf = ({ wording, price }: WorktypeWording): string => [wording, price].filter(Boolean).join(' ');

/** The wording lines of the open bid. Adding and deleting reach the server at once, edits with the worksheet's save. */
@Injectable()
export class WordingLines {
  private readonly shell = inject(BidShell);
  private readonly lists = inject(WorksheetLists);
  private readonly modals = inject(ModalService);
  private readonly saving = inject(ScreenSave);
  private readonly network = inject(NetworkService);

  private readonly trade = this.shell.trade;
  private readonly service = this.lists.services[this.trade.key as WorksheetKey];
  private readonly ofBid = { [this.trade.record.proposalBidField]: this.shell.bid().id };

  readonly wordings = signal<readonly WorktypeWording[]>([]);
  readonly setup = signal<WordingSetup>({ options: [] });
  private readonly saved = signal<readonly WorktypeWording[]>([]);
  /** Not a `computed`, which wouldn't tell of an edit after "Don't Save". */
  readonly isChanged = () => JSON.stringify(this.wordings()) !== JSON.stringify(this.saved());
  private readonly edits = new RowEdits<WorktypeWording>([
    ['price', 'currency_symbol', 'price_unit', 'unit'],
  ]);

  constructor() {
    inject(CheckChangesService).follow(this.isChanged);
  }

  async read(): Promise<void> {
    this.wordings.set(await this.readLines());
    this.watch();
  }

  private async readLines(): Promise<WorktypeWording[]> {
    return (await this.lists.getWordings(this.trade, this.shell.bid().id)) as WorktypeWording[];
  }

  /** From now on, unsaved changes are those against the lines as they are. */
  watch(): void {
    this.saved.set(this.wordings());
    this.edits.watch(this.wordings());
  }

  change(line: WorktypeWording, fields: Partial<WorktypeWording>): void {
    this.wordings.update((lines) =>
      lines.map((each) => (each.id === line.id ? { ...each, ...fields } : each)),
    );
  }

  async save(): Promise<SaveResult> {
    if (this.wordings().some(this.edits.isChanged) && !this.network.isOfflineApp()) await this.renew();
    // Each on its own: when one is refused since a colleague has deleted it, the user is told of that very text.
    return together(this.wordings().map((line) => this.edits.save([line], () => this.write(line))));
  }

  private write(line: WorktypeWording): Promise<SaveResult> {
    const updateWording = this.service.updateWording as WholeAction<{ wording: readonly WorktypeWording[] }>;
    const wording = [{ id: line.id, ...this.edits.changesOf(line) }];
    return updateWording({ wording }, { shown: { wording: [line] }, asked: this.ofBid }, textOf(line));
  }

  /** Takes over the lines as they are stored by now. The changes made here stay, or are told if their line is gone. */
  async renew(): Promise<void> {
    const stored = await this.readLines();
    const isStored = ({ id }: WorktypeWording) => stored.some((line) => sameText(line.id, id));
    const lost = this.wordings().filter((line) => !isStored(line) && this.edits.isChanged(line));
    this.wordings.set(this.edits.onto(stored, this.wordings()));
    this.saved.set(stored);
    if (!lost.length) return;
    const texts = lost.map((line) => msg`<b>${textOf(line)}</b>`);
    this.modals.openErrorModal([lostText, ...texts].join('<br><br>'), undefined, { focus: 'dialog' });
  }

  addBlankDescription(): Promise<void> {
    const addDescription = this.service.addDescription as LiveAction<Fields, unknown>;
    return this.saving.run({
      busyText: 'Adding',
      write: () => addDescription(this.ofBid),
      update: () => this.renew(),
      failureText: 'The description could not be added. Please try again.',
    });
  }

  deleteWording({ id }: WorktypeWording): Promise<void> {
    const deleteWording = this.service.deleteWording as WriteAction<Fields, unknown>;
    return this.saving.run({
      busyText: 'Deleting',
      check: () => this.modals.openOkCancelModal('Delete Description?').result,
      write: () => deleteWording({ id, ...this.ofBid }),
      update: () => {
        for (const lines of [this.wordings, this.saved])
          lines.update((before) => before.filter((line) => !sameText(line.id, id)));
      },
      failureText: 'The description could not be deleted. Please try again.',
    });
  }
}
