/*
 * Shows one area of the express screen, which it gets as an input, and leaves the state of the
 * whole list to the store. From the two together it computes whether rooms of the area have
 * already been sent and what footage its entry stands for.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatIconButton } from '@angular/material/button';
import { Icon } from '@/common/Widgets/icon/icon';
import { IntInput } from '@/common/Widgets/numberInput/intInput';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { floorTypes, footageOf, hardSurfaces, type ExpressAreaRow } from './expressRows';
import { ExpressStore } from './expressStore';

/** One area on the express screen. */
@Component({
  selector: 'sv-express-row',
  templateUrl: './expressRow.html',
  styleUrl: './expressRow.scss',
  imports: [FilterSelect, FormsModule, Icon, IntInput, MatIconButton],
  host: { role: 'listitem' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExpressRow {
  readonly row = input.required<ExpressAreaRow>();
  readonly opened = output<void>();

  protected readonly store = inject(ExpressStore);
  protected readonly floorTypes = floorTypes;
  protected readonly hardSurfaces = hardSurfaces;

  protected readonly isSent = computed(() => this.store.isSent(this.row()));
  /**
   * An entry of 60 in a building of 1000 gives 60 * 1000 * 0.01 = 600. The rounding is for
   * display, as rooms are sent with unrounded footage.
   */
  protected readonly total = computed(() => Math.round(footageOf(this.row(), this.store.scale())));
}
