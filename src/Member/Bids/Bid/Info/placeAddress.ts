/*
 * Shows a place's address, with city, state and zip on a second line if there is a city. 'None
 * stored' appears when both address and city are empty; a state or zip without a city is left out.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CityStateZip } from '@/common/Filters/cityStateZip';
import type { Place } from '@/domain/Customers/customer';

@Component({
  selector: 'sv-place-address',
  template: `
    @let at = place();
    <div>{{ at.address }}</div>
    @if (at.city) {
      <div>{{ at.city | svCityStateZip: at.state : at.zip }}</div>
    } @else if (!at.address) {
      <span class="svQuiet">None stored</span>
    }
  `,
  imports: [CityStateZip],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlaceAddress {
  readonly place = input.required<Place>();
}
