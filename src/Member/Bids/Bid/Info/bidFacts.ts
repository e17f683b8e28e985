/*
 * Shows what the trade knows about the open bid and lets the user pick another frequency. The
 * current choices are derived from the store, the frequency from its draft, while the lists to
 * pick from come from the input and a constant. A new frequency doesn't wait for the Save button:
 * it is confirmed and saved in one go.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { sameText } from '@/common/Utils/sameText';
import { Field } from '@/common/Widgets/field/field';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import type { BuildingFrequency } from '@/domain/Bids/Trades/buildingFrequencyService';
import { maidDropdownsConst } from '@/wiring/maidDropdownsConst';
import { frequencyIdOf } from './infoRules';
import { InfoSave } from './infoSave';
import { InfoStore } from './infoStore';
import type { TradeFacts } from './tradeFacts';

const frequencyQuestion =
  'Changing frequency will <u>not</u> affect:<br>Measurements, Areas or Item counts<br><br>' +
  'All standard tasks will reflect new frequency';

/** The card of what the trade knows about the job: building type, frequency, size of the home, work or layouts. */
@Component({
  selector: 'sv-bid-facts',
  templateUrl: './bidFacts.html',
  styleUrl: './bidFacts.scss',
  imports: [Field, FilterSelect],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BidFacts {
  readonly facts = input.required<TradeFacts>();

  protected readonly store = inject(InfoStore);
  private readonly saver = inject(InfoSave);
  private readonly modals = inject(ModalService);

  protected readonly columns = this.store.trade.info;
  protected readonly homeSizes = maidDropdownsConst;
  protected readonly bathrooms = computed(() =>
    this.homeSizes.bathrooms.find(({ value }) => value === this.store.bedsAndBaths().bathrooms),
  );
  protected readonly frequency = computed(() => {
    // The id is normalised before the search, so a draft with "7.0" looks for "7". Without a match
    // the result is undefined and nothing is selected.
    const id = frequencyIdOf(this.store.draft.values());
    return this.facts().frequencies.find(({ bfrequencyid }) => sameText(bfrequencyid, id));
  });

  protected changeFrequency({ bfrequencyid }: BuildingFrequency): Promise<void> {
    return this.saver.saveBidInfo(async () => {
      // The question is asked inside the callback of the save, and the draft changes only after a
      // yes, so a refusal leaves the old frequency as it was.
      const isConfirmed = await this.modals.openOkCancelModal(frequencyQuestion).result;
      if (isConfirmed) this.store.draft.change({ frequencyid: bfrequencyid });
      return isConfirmed;
    });
  }
}
