/*
 * Gives the add screens their header, the frequencies and one common way to save. A screen first
 * shows a header with its own `add` action, which later calls `run` with what is needed and the
 * write itself. The area is found once, when the service is created, and supplies the title.
 */
import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import type { HeaderAction } from '@/common/Frame/headerContract';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import type { SaveResult } from '@/common/Requests/saveResult';
import { BidService } from '@/domain/Bids/bidService';
import type { Frequency } from '@/domain/Bids/Records/bidWork';
import { rowsOf } from '@/domain/Bids/replies';
import { editHeader, listHeader } from '../../Measuring/viewHeaders';
import { hasAll } from '../hasAll';
import { injectOpenArea } from '../openArea';
import { sortedBy } from '../taskRules';

const bottomMenuSettings = { showMenu: false };

/** What the screens share that add a task or an item to an area. */
@Injectable()
export class AddToArea {
  private readonly frame = inject(MemberFrame);
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly bids = inject(BidService);

  readonly area = injectOpenArea();

  showBackHeader(add: HeaderAction): void {
    const header = listHeader(this.area.title);
    // `listHeader` leaves the right button without text or action, so both are set here, while its
    // class is kept.
    const menuOption = { ...header.menuOption, innerText: 'Add', click: add };
    this.frame.fill({ ...header, menuOption, bottomMenuSettings });
  }

  /**
   * Unless a screen passes its own `cancel`, the button goes back.
   */
  showCancelHeader(add: HeaderAction, cancel: HeaderAction = () => this.goBack()): void {
    const header = editHeader(this.area.title, { cancel, save: add, saveText: 'Add' });
    this.frame.fill({ ...header, bottomMenuSettings });
  }

  goBack(): Promise<void> {
    return this.history.goBack();
  }

  async getFrequencies(): Promise<Frequency[]> {
    const rows = await this.bids.viewList<Frequency>({ db: 'Janitorial', table: 'frequency' });
    return sortedBy(rowsOf(rows), 'frequencydesc');
  }

  /** `needs` as for `hasAll`. */
  run(needs: Record<string, unknown>, write: () => Promise<SaveResult>): Promise<void> {
    // `write` is handed over as a function, not as a started promise, so nothing is sent before
    // `ScreenSave` calls it.
    return this.saving.run({
      check: () => hasAll(this.modals, needs),
      write,
      leave: () => this.goBack(),
      failureText: 'failed',
    });
  }
}
