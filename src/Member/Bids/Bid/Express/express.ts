/*
 * Handles changes to single areas on the express screen, while the store keeps the rows and enters
 * the whole. The edited signal decides the header: without a row it offers to enter everything,
 * with one it offers to cancel or save that row's name. Adding, renaming and deleting each hand
 * ScreenSave a request, an update of what is on screen and a reload of the store to end with.
 */
import { ChangeDetectionStrategy, Component, effect, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { msg } from '@/common/Utils/msg';
import { Field } from '@/common/Widgets/field/field';
import { IntInput } from '@/common/Widgets/numberInput/intInput';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { BigFigure } from '../Measuring/bigFigure';
import { SurfaceTotals } from '../Measuring/surfaceTotals';
import { editHeader } from '../Measuring/viewHeaders';
import { ExpressFrame } from './expressFrame';
import { ExpressRequests, type CatalogueRow } from './expressRequests';
import { ExpressRow } from './expressRow';
import type { ExpressAreaRow } from './expressRows';
import { ExpressStore, loadFailedText } from './expressStore';

/** Measures a bid in one pass, by spreading the building's total over its areas. */
@Component({
  selector: 'sv-express',
  templateUrl: './express.html',
  styleUrl: './express.scss',
  imports: [
    BigFigure,
    ExpressRow,
    Field,
    FilterSelect,
    FormsModule,
    IntInput,
    MatButton,
    PageState,
    SurfaceTotals,
  ],
  providers: [ExpressFrame, ExpressRequests, ExpressStore],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AreasExpressController {
  protected readonly store = inject(ExpressStore);
  private readonly requests = inject(ExpressRequests);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);

  protected readonly loadFailedText = loadFailedText;
  protected readonly picked = signal<CatalogueRow | undefined>(undefined);
  /**
   * The row being changed, or undefined while the list is shown.
   */
  protected readonly edited = signal<ExpressAreaRow | undefined>(undefined);
  protected readonly newName = signal('');

  constructor() {
    const frame = inject(MemberFrame);
    const express = inject(ExpressFrame);
    // Depends on edited and, while no row is edited, on the store's bid. The title is therefore
    // empty at first and appears once the bid is loaded.
    effect(() => {
      const row = this.edited();
      if (!row) return express.showHeader(() => this.store.saveExpress(), this.store.bid()?.title);
      // Both actions belong to the row that the header was filled for. Cancelling only clears
      // edited, which runs the effect again and brings the list's header back.
      const actions = { cancel: () => this.edited.set(undefined), save: () => this.updateArea(row) };
      frame.fill(editHeader('Change', actions));
    });
    void this.store.start();
  }

  protected async addArea(): Promise<void> {
    const picked = this.picked();
    // Ends the method before any request is made when nothing is picked.
    if (!picked) return void this.modals.openErrorModal('Select Area to add');
    await this.saving.run({
      busyText: 'Loading',
      failureText: msg`${picked.name} could not be added. Please try again.`,
      // A queued area has no row to show, so it would be added again.
      check: () => this.online.onlineOrNotice(),
      // The assertion relies on the bid being loaded before a row can be picked.
      write: () => this.requests.addArea(this.store.bid()!, picked.id),
      // Empties the choice, so that another click asks for an area instead of adding the same one
      // twice.
      update: () => this.picked.set(undefined),
      leave: () => this.store.reload(),
    });
  }

  protected editArea(row: ExpressAreaRow): void {
    // The text field's signal is shared by all rows. Without this, text typed for one row would
    // still be there for the next.
    this.newName.set('');
    this.edited.set(row);
  }

  protected async updateArea(row: ExpressAreaRow): Promise<void> {
    // Spaces alone count as no name, and " Lobby " is sent as "Lobby".
    const name = this.newName().trim();
    if (!name) return void this.modals.openErrorModal('Enter Description');
    await this.saving.run({
      write: () => this.requests.renameArea(row, name),
      // The store's row takes the new name here, so it doesn't depend on the reload to show it.
      update: () => this.store.change(row, { name }),
      leave: () => this.showList(),
    });
  }

  protected deleteArea(row: ExpressAreaRow): Promise<void> {
    return this.saving.run({
      busyText: 'Deleting',
      failureText: msg`${row.name} could not be deleted. Please try again.`,
      // The user's answer is the only check. Unlike addArea(), this doesn't ask whether the app is
      // online.
      check: () => this.modals.openOkCancelModal(msg`Delete ${row.name}?`).result,
      write: () => this.requests.deleteArea(row),
      // Takes the row out without waiting for the reload to bring a list that lacks it.
      update: () => this.store.remove(row),
      leave: () => this.showList(),
    });
  }

  private showList(): Promise<void> {
    // Clearing the row comes first and gives the list's header back through the effect. The
    // reload's promise is returned so that the caller can wait for the fresh rows.
    this.edited.set(undefined);
    return this.store.reload();
  }
}
