import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { endTyping } from '@/common/Forms/endTyping';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { escapeMarkup } from '@/common/Utils/msg';
import { runOnce } from '@/common/Utils/runOnce';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { NotesEditor } from '@/common/Widgets/notesEditor/notesEditor';
import { kindOf } from '@/domain/Customers/activeCustomer';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';
import type { PlaceId } from '@/domain/Customers/placePhotos';
import { customerScreens } from '../customerScreens';
import { DeleteCustomer } from '../DeleteCustomer/deleteCustomer';
import { buildingLayout, startingPhoneTypes } from '../Form/formLayout';
import { PlaceDraft } from '../Form/placeDraft';
import { RecordChecks } from '../Form/recordChecks';
import { RecordForm } from '../Form/recordForm';
import { RecordLinks } from '../Form/recordLinks';
import { SaveEnding } from '../Form/saveEnding';
import { RecordPhoto } from '../Photo/recordPhoto';
import { nameOf, placeOf, withName, type BuildingParams, type GivenBuilding } from './buildingParams';

const bidInfo = 'member.bids.bid.info';

/** Edits or creates a further building of a customer. Opened from a bid, it edits the customer's own one too. */
@Component({
  selector: 'sv-customer-building',
  templateUrl: './customerBuilding.html',
  styleUrl: '../Form/recordScreen.scss',
  imports: [LoadingCircle, MatButton, NotesEditor, RecordForm],
  providers: [DeleteCustomer, RecordLinks, RecordPhoto],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerBuildingController {
  private readonly customers = inject(CustomerService);
  private readonly buildings = inject(CustomerBuildingService);
  private readonly checks = inject(RecordChecks);
  private readonly ending = inject(SaveEnding);
  private readonly links = inject(RecordLinks);
  private readonly photo = inject(RecordPhoto);
  private readonly deletion = inject(DeleteCustomer);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);

  private readonly params = { ...inject(UIRouterGlobals).params } as unknown as BuildingParams;
  private readonly given = this.params.building ?? {};
  protected readonly place = placeOf(this.given);
  private readonly nameLabel = this.place?.type === 'Customers' ? 'Customer' : 'Building';

  protected readonly readOnly = inject(SignedInUser).isLimitedToBuildings;
  protected readonly draft = new PlaceDraft(buildingLayout(this.nameLabel), {
    ...(!this.place && startingPhoneTypes(this.params.fromModule)),
    ...this.given,
    name: nameOf(this.given),
  });
  /** The notes as they were when they were expanded; null while the form shows. */
  protected readonly keptNotes = signal<string | null>(null);
  protected readonly busy = computed(
    () => this.store.busy() || this.remove.busy() || this.deletion.deleting(),
  );

  constructor() {
    const { type, title } = this.params;
    inject(MemberFrame).fill({
      tabSettings: { hideTabs: true },
      navigationDisplay: { innerText: 'Cancel', class: 'leftButton', click: () => this.history.goBack() },
      headerContent: { template: escapeMarkup(title) },
      menuOption: {
        innerText: type,
        class: 'rightButton',
        disabled: this.readOnly,
        click: () => this.save(),
      },
    });
    if (this.place) {
      void this.links.check(this.place);
      void this.photo.loadLatest(this.place, Number(this.given.hasPhoto) === 1);
    }
  }

  protected readonly save = async (): Promise<void> => {
    endTyping();
    if (await this.links.maySave(this.draft)) await this.store();
  };

  private readonly store = runOnce(async () => {
    if (!(await this.checks.passesAsBuilding(this.draft.values(), this.nameLabel))) return;
    const record = withName(this.draft.toStore(), this.given);
    await (this.place ? this.update(this.place, record) : this.create(record));
  });

  private async update({ type, id }: PlaceId, record: GivenBuilding): Promise<void> {
    const table = type === 'Customers' ? this.customers : this.buildings;
    const result = await table.save(id, { ...record, id });
    if (await this.ending.isSafe(result, { ...record, id: record.id ?? '' })) await this.history.goBack();
  }

  private async create(record: GivenBuilding): Promise<void> {
    const result = await this.buildings.create(record);
    if (result.outcome === 'failed') return this.ending.reportFailure();
    const buildingId = result.outcome === 'saved' ? result.data?.id : undefined;
    if (buildingId) this.photo.uploadPicked({ type: 'CustomerBuildings', id: buildingId });

    if (buildingId && this.history.getHistory().at(-1)?.name === bidInfo) {
      // The bid that asked for the building takes it.
      this.history.popHistory();
      await this.history.goToNoHistory(bidInfo, { linkType: 'Building', buildingId });
    } else {
      await this.history.goBack();
    }
  }

  protected openPhoto(): Promise<void> {
    // What was typed is still there when the user comes back from the viewer.
    this.history.setCurrentParam('building', withName(this.draft.values(), this.given));
    return this.photo.open();
  }

  protected cancelNotes(): void {
    this.draft.change({ notes: this.keptNotes() });
    this.keptNotes.set(null);
  }

  protected async delete({ type, id }: PlaceId): Promise<void> {
    if (type === 'Customers') return this.deletion.ask(id, customerScreens[kindOf(this.given)]);
    if (!(await this.links.mayDelete())) return;
    if (await this.modals.openOkCancelModal('Delete Building?').result) await this.remove(id);
  }

  private readonly remove = runOnce(async (id: string) => {
    const { outcome } = await this.buildings.remove(id);
    if (outcome === 'failed')
      this.modals.openErrorModal('The building could not be deleted. Please try again.');
    else await this.history.goBack();
  });
}
