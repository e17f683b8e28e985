/*
 * Shows where a task is done, from a `TaskPlace` handed in by the parent, and opens a map of it.
 * The map comes from the map service on a mobile browser and from a dialog elsewhere.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { CityStateZip } from '@/common/Filters/cityStateZip';
import { BrowserService } from '@/common/Utils/browserService';
import { MapService } from '@/common/Utils/mapService';
import { Icon } from '@/common/Widgets/icon/icon';
import type { TaskPlace } from './taskPlace';

/** Customer, building and address, for the `.svFacts` of a task. */
@Component({
  // In a list of facts a group has to be a `div`.
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'div[svPlaceFacts]',
  templateUrl: './placeFacts.html',
  styles: ':host { display: contents; }',
  imports: [CityStateZip, Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlaceFacts {
  readonly place = input.required<TaskPlace>();

  private readonly maps = inject(MapService);
  private readonly modals = inject(ModalService);
  private readonly browser = inject(BrowserService);

  protected openMap(): void {
    const { customer, customerBuilding, contact } = this.place();
    const { address: street, city, state, zip } = contact;
    // Both ways lead to the same place: `contact` already holds the building's address when there
    // is a building and the customer's otherwise, and the dialog makes that choice itself with
    // `??`. The service takes the address in parts, the dialog the whole record.
    if (this.browser.isMobile()) this.maps.renderMapAddress({ street, city, state, zip });
    else this.modals.openMapModal({ building: customerBuilding ?? customer });
  }
}
