/*
 * Shows one button for each measurement and emits the untouched record when it is pressed. The
 * rows are computed from the inputs: `kind` decides whether a record is read as a stairwell, a
 * room of a layout or another room, and the template only prints the finished texts. Areas and
 * sides go through the user's units, while counts do not.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { Icon } from '@/common/Widgets/icon/icon';
import type { RoomMeasurement } from '@/domain/Bids/Records/bidArea';
import type { Numeric } from '@/domain/Bids/Records/wire';
import type { RoomKind } from './roomDraft';
import { flightsOf, quantityOf, roomTotal, storiesOf, surfaceLabelOf, toTenth } from './roomFigures';
import { figure, injectUnits } from './units';

/** The rooms or stairwell entries of one area. */
@Component({
  selector: 'sv-room-list',
  template: `
    <ul class="svRows">
      @for (row of rows(); track $index) {
        <li>
          <button class="svRow" (click)="opened.emit(row.room)">
            <span class="what">
              <b>{{ row.room.description }}</b>
              <span class="svQuiet">{{ row.floor }}</span>
              <span class="svQuiet">{{ row.size }}</span>
            </span>
            <span class="total">
              <span class="svQuiet">{{ row.totalLabel }}&ngsp;</span>
              <b>{{ row.total }}</b>
            </span>
            <sv-icon name="chevron_right" />
          </button>
        </li>
      }
    </ul>
  `,
  styles: `
    @use 'measuring';
    .what {
      display: grid;
      flex: 1;
      overflow-wrap: anywhere;
    }
    .total {
      @include measuring.figure;
      display: grid;
    }
    sv-icon {
      margin-inline: calc(-1 * var(--sv-space-2));
      color: var(--sv-ink-soft);
    }
  `,
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RoomList {
  readonly rooms = input.required<readonly RoomMeasurement[]>();
  readonly kind = input.required<RoomKind>();
  /** With commas between the thousands. */
  readonly grouped = input(false, { transform: booleanAttribute });
  readonly opened = output<RoomMeasurement>();

  private readonly units = injectUnits();

  /**
   * Computed again when an input changes. Density is shown for density rooms only; for other kinds
   * the expression is false, which `joined` drops.
   */
  protected readonly rows = computed(() =>
    this.rooms().map((room) => ({
      room,
      floor: joined(surfaceLabelOf(room), this.kind() === 'densityRooms' && room.density),
      ...(this.kind() === 'stairwells' ? stairFigures(room) : this.roomFigures(room)),
    })),
  );

  private roomFigures(room: RoomMeasurement) {
    // Rooms of layouts show neither a quantity nor the word "Total".
    const isOfLayout = this.kind() === 'layoutRooms';
    // Rounds in feet first and converts afterwards. A missing side becomes 0, and one side of 0
    // hides the whole size.
    const side = (feet?: Numeric) => this.units.shown(toTenth(figure(feet)), 'length');
    const sides = [side(room.length), side(room.width)];
    return {
      size: joined(
        !isOfLayout && `Qty ${quantityOf(room)}`,
        sides.every(Boolean) && sides.map((each) => this.format(each)).join(' x '),
      ),
      totalLabel: isOfLayout ? '' : 'Total',
      total: this.format(this.units.shown(roomTotal(room))),
    };
  }

  private format(value: number): string {
    const text = value.toFixed(1);
    // A comma goes wherever groups of three digits remain before the point, so 1234567.0 becomes
    // 1,234,567.0. The pattern needs that point, which `toFixed(1)` supplies, and `\B` keeps a
    // comma from the front of 123456.0.
    return this.grouped() ? text.replace(/\B(?=(\d{3})+\.)/g, ',') : text;
  }
}

/**
 * Stories and flights are counts, so they are neither converted nor given a decimal.
 */
const stairFigures = (entry: RoomMeasurement) => ({
  size: joined(`Qty ${quantityOf(entry)}`, `Stories ${storiesOf(entry)}`),
  totalLabel: 'Flights',
  total: String(flightsOf(entry)),
});

/**
 * Drops false, undefined and empty parts, so that no separator stands beside a gap.
 */
const joined = (...parts: unknown[]) => parts.filter(Boolean).join(' · ');
