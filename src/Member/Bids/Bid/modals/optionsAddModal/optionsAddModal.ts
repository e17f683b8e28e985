/*
 * Adds a catalogue area or the Day Porter to a bid. The lists are loaded first; then either add
 * runs through attempt, which reports the running promise to the opener and closes the dialog only
 * on a result. An ordinary area takes one write. The Day Porter takes several steps in a fixed
 * order: the area, its print order, a read of the price hours and the save of the new hours. A
 * failure is shown to the user and gives undefined.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { resultOf } from '@/common/Requests/saveResult';
import { runOnce } from '@/common/Utils/runOnce';
import { Field } from '@/common/Widgets/field/field';
import { Icon } from '@/common/Widgets/icon/icon';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { DecimalInput } from '@/common/Widgets/numberInput/decimalInput';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { AreaCatalogue, otherRequirementsId, type AreaOffer } from '@/domain/Bids/Areas/areaCatalogue';
import { DayPorterHours } from '@/domain/Bids/Areas/dayPorterHours';
import { fitInDay, hoursText, tooManyHours } from '@/domain/Bids/Areas/dayPorterRules';
import { UserAreaBuildingService } from '@/domain/Bids/Areas/userAreaBuildingService';
import { catalogueIds } from '@/domain/Bids/Records/bidArea';
import type { LoadedBid } from '@/domain/Bids/Records/loadedBid';
import { rowsOf } from '@/domain/Bids/replies';
import {
  BuildingFrequencyService,
  type BuildingFrequency,
} from '@/domain/Bids/Trades/buildingFrequencyService';
import { measureOf, type TradeModule } from '@/wiring/tradeTable';
import { WriteBatch } from '../../Measuring/writeBatch';
import { hasAll } from '../../OptionsJan/hasAll';

export interface AddAreaInputs {
  trade: TradeModule;
  bidInfo: LoadedBid;
  hasDayPorter: boolean;
  hasOtherRequirements: boolean;
  isResidential: boolean;
}

export interface AddAreaData extends AddAreaInputs {
  /** Gets each add as it starts. */
  onAttempt: (outcome: Promise<AddAreaResult>) => void;
}

/**
 * An object is the Day Porter's success and carries the hours that were saved. Undefined stands
 * for a failed add, which AddAreaDialog turns into "attempted".
 */
export type AddAreaResult = 'added' | { dayPorterHrs: string } | undefined;

const porterFailed = 'Failed to add Day Porter';

@Component({
  selector: 'sv-options-add-modal',
  templateUrl: './optionsAddModal.html',
  styleUrl: './optionsAddModal.scss',
  imports: [DecimalInput, Field, FilterSelect, FormsModule, Icon, LoadingCircle, MatButton, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsAddModalController {
  protected readonly handle = inject<DialogHandle<AddAreaResult>>(DialogHandle);
  protected readonly data = inject(DIALOG_DATA) as AddAreaData;
  private readonly catalogue = inject(AreaCatalogue);
  private readonly frequencies = inject(BuildingFrequencyService);
  private readonly janitorialAreas = inject(UserAreaBuildingService);
  private readonly porterHours = inject(DayPorterHours);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);

  /**
   * This and the next two fields read the dialog's data while the class is being built, so they
   * have to stay below it.
   */
  private readonly isJanitorial = measureOf(this.data.trade).isJanitorial;
  /**
   * Offered only to a janitorial trade, and only while the bid has no Day Porter yet.
   */
  protected readonly offersDayPorter = this.isJanitorial && !this.data.hasDayPorter;
  protected readonly otherRequirementsId = otherRequirementsId(this.data.trade, this.data);

  /**
   * Both requests run side by side, and one that rejects fails the whole load. Other trades skip
   * the frequency request and get an empty list.
   */
  protected readonly lists = new PageLoad(async () => {
    const [areas, frequencies] = await Promise.all([
      this.catalogue.getOffers(this.data.trade, this.data.bidInfo),
      this.isJanitorial ? this.frequencies.getBuildingFrequencies() : [],
    ]);
    return { areas, frequencies: rowsOf(frequencies) };
  });
  protected readonly selectedArea = signal<AreaOffer | undefined>(undefined);
  protected readonly showsDayPorter = signal(false);
  protected readonly frequency = signal<BuildingFrequency | undefined>(undefined);
  protected readonly hours = signal('');
  /** Once the Day Porter's area exists, another attempt only finishes the rest. */
  protected readonly porterWrites = new WriteBatch();

  protected readonly addArea = runOnce((catalogueId: string) => this.attempt(this.writeArea(catalogueId)));

  protected readonly addDayPorter = runOnce(async () => {
    // The values are taken once at the start, so edits made while the writes run don't mix into
    // them.
    const [frequency, dayPorterHrs] = [this.frequency(), hoursText(this.hours())];
    // The keys are the messages for the user. The hours are passed as a number because the text
    // "0" would count as filled in, whereas the number 0 does not.
    const needs = {
      'Select Frequency': frequency,
      'Enter Hours/day': Number(dayPorterHrs),
      [tooManyHours]: fitInDay(dayPorterHrs),
    };
    // Its hours are worked into a figure that only the server has.
    if (!hasAll(this.modals, needs) || !frequency || !this.online.onlineOrNotice()) return;
    await this.attempt(this.writeDayPorter(frequency, dayPorterHrs));
  });

  private async attempt(outcome: Promise<AddAreaResult>): Promise<void> {
    // Has to come before the wait. If the back button dismisses the dialog meanwhile, the opener
    // already holds the promise and can still wait for its result.
    this.data.onAttempt(outcome);
    const result = await outcome;
    // After a failure the dialog is left as it is, so the user can try again.
    if (result) this.handle.close(result);
  }

  private async writeArea(catalogueId: string): Promise<AddAreaResult> {
    const result = await this.catalogue.add(this.data.trade, this.data.bidInfo, catalogueId);
    if (result.outcome === 'queued') this.modals.openSaveModal('queued');
    // A queued add counts as added as well: the notice is opened and the dialog closes, although
    // the write has not been confirmed.
    if (result.outcome !== 'failed') return 'added';
    this.online.showFailure(result.failure, 'The area could not be added. Please try again.');
    return undefined;
  }

  private async writeDayPorter(frequency: BuildingFrequency, dayPorterHrs: string): Promise<AddAreaResult> {
    // A rejection from either step becomes a failed outcome here. The price hours are read only
    // after the area and its print order have gone through.
    const price = await resultOf(async () => {
      await this.addPorterArea(frequency);
      return this.porterHours.readPriceHours(this.data.bidInfo);
    });
    // The dialog stays open at this point. Another attempt reuses porterWrites and so doesn't add
    // the area a second time.
    if (price.outcome === 'failed') return void this.online.showFailure(price.failure, porterFailed);
    const work = { hours: dayPorterHrs, visits: frequency.bfrequency };
    const result = await this.porterHours.save(price.data, work);
    if (result.outcome !== 'failed') return { dayPorterHrs };
    // The area exists by now, so the dialog closes, unlike after the failures above. The undefined
    // result makes AddAreaDialog answer "attempted", which tells its caller to read the list
    // again.
    this.handle.close(undefined);
    return void this.online.showFailure(result.failure, porterFailed);
  }

  private async addPorterArea({ bfrequencyid }: BuildingFrequency): Promise<void> {
    const { trade, bidInfo } = this.data;
    // The order matters: the print order concerns the Day Porter's area, which the first write
    // creates. The keys let the batch tell its writes apart when it is sent again.
    const result = await this.porterWrites.send([
      { key: 'area', send: () => this.catalogue.add(trade, bidInfo, catalogueIds.dayPorter, bfrequencyid) },
      { key: 'order', send: () => this.janitorialAreas.setDayPorterPrintOrder({ reportid: bidInfo.id }) },
    ]);
    // Thrown so that resultOf in writeDayPorter catches it and the price hours are not read.
    if (result.outcome === 'failed') throw result.failure;
  }
}
