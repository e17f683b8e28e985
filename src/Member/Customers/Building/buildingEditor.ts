import { inject, Injectable } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { changedNames } from '@/common/Forms/changedFields';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import type { SaveResult } from '@/common/Requests/saveResult';
import { kindOf } from '@/domain/Customers/activeCustomer';
import type { CustomerBuilding } from '@/domain/Customers/customer';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';
import type { PlaceId } from '@/domain/Customers/placePhotos';
import { customerScreens } from '../customerScreens';
import { DeleteCustomer } from '../DeleteCustomer/deleteCustomer';
import { buildingLayout, startingPhoneTypes, type FormRecord } from '../Form/formLayout';
import { PlaceDraft } from '../Form/placeDraft';
import { RecordChecks } from '../Form/recordChecks';
import { RecordLinks } from '../Form/recordLinks';
import { recordOfRetry } from '../Form/recordOfRetry';
import { RecordPhoto } from '../Photo/recordPhoto';
import { nameOf, placeOf, type BuildingParams } from './buildingParams';

const bidInfo = 'member.bids.bid.info';

/** Saves, creates and deletes the building that its screen was opened with. For the `providers` of that screen. */
@Injectable()
export class BuildingEditor {
  private readonly customers = inject(CustomerService);
  private readonly buildings = inject(CustomerBuildingService);
  private readonly checks = inject(RecordChecks);
  private readonly links = inject(RecordLinks);
  private readonly photo = inject(RecordPhoto);
  private readonly deletion = inject(DeleteCustomer);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);

  readonly params = { ...inject(UIRouterGlobals).params } as unknown as BuildingParams;
  private readonly given = this.params.building ?? {};
  /** Undefined for a new building. */
  readonly place = placeOf(this.given);
  /** A new building as it was sent, while it isn't known whether the server has made it; and its id once it is. */
  private sent?: FormRecord;
  private madeId?: string;
  private readonly nameLabel = this.place?.type === 'Customers' ? 'Customer' : 'Building';

  readonly draft = new PlaceDraft(buildingLayout(this.nameLabel), {
    ...(!this.place && startingPhoneTypes(this.params.fromModule)),
    ...this.given,
    name: nameOf(this.given),
  });

  constructor() {
    this.draft.change(this.params.edits ?? {});
    if (this.place) {
      this.links.lookUpFollowUps(this.place);
      void this.photo.loadLatest(this.place, Number(this.given.hasPhoto) === 1);
    }
  }

  save(): Promise<void> {
    return this.place ? this.update(this.place) : this.create();
  }

  delete({ type, id }: PlaceId): Promise<void> {
    if (type === 'Customers') return this.deletion.run(id, customerScreens[kindOf(this.given)]);
    return this.saving.run({
      check: () => this.links.confirmDelete('Building', { type, id }),
      write: () => this.buildings.remove(id),
      leave: () => this.history.goBack(),
      busyText: 'Deleting',
      failureText: this.links.deleteFailure('building'),
    });
  }

  /** What was typed is still there, and still counts as changed, when the user comes back from the viewer. */
  openPhoto(): Promise<void> {
    const open = () => {
      this.history.setCurrentParam('edits', this.draft.values());
      return this.photo.open();
    };
    return this.saving.leaveAfter(() => this.saving.arrived(), open);
  }

  private update({ type, id }: PlaceId): Promise<void> {
    return this.saving.run<unknown>({
      check: () => this.passesChecks(),
      write: () =>
        this.draft.save<unknown>((changes) =>
          type === 'Customers'
            ? this.customers.save(id, { id, ...changes }, this.draft.stored().name)
            : this.buildings.save(id, { id, ...asBuilding(changes) }, this.draft.stored().name),
        ),
      leave: () => this.history.goBack(),
    });
  }

  private create(): Promise<void> {
    return this.saving.run({
      check: () => this.passesChecks(),
      write: () => this.make(),
      afterWrite: (saved) => this.photo.uploadPicked('CustomerBuildings', saved?.id),
      leave: (saved) => this.handOver(saved?.id),
    });
  }

  private async make(): Promise<SaveResult<{ id: string }>> {
    let record = this.draft.toStore();
    if (this.sent && changedNames(record, this.sent).length) await this.sendAgain(this.sent);
    // Unchanged, it may wait for a signal. The same text keeps its key.
    else record = this.sent ?? record;
    if (this.madeId) return this.complete(this.madeId);
    const result = await this.buildings.create(asBuilding(record));
    if (result.outcome === 'failed' && result.failure.isUnclear) this.sent = record;
    return result;
  }

  /**
   * Within ten minutes it goes out under the same key as before, so the server answers with the building if it has made
   * it already.
   */
  private async sendAgain(record: FormRecord): Promise<void> {
    const made = recordOfRetry(await this.buildings.liveOnly.create(asBuilding(record)));
    this.sent = undefined;
    if (!made) return;
    this.madeId = made.id;
    const typed = this.draft.values();
    this.draft.markSaved(record);
    this.draft.change(typed);
  }

  /** Brings the building what was typed since it was sent. */
  private async complete(id: string): Promise<SaveResult<{ id: string }>> {
    const result = await this.draft.save((changes) =>
      this.buildings.save(id, { id, ...asBuilding(changes) }),
    );
    return result.outcome === 'saved' ? { ...result, data: { id } } : result;
  }

  private async passesChecks(): Promise<boolean> {
    return (
      (await this.links.maySave(this.draft)) &&
      this.checks.passesAsBuilding(this.draft.values(), this.nameLabel)
    );
  }

  /** A bid that asked for the building takes it. */
  private handOver(buildingId: string | undefined): Promise<void> {
    if (!buildingId || this.history.getHistory().at(-1)?.name !== bidInfo) return this.history.goBack();
    this.history.popHistory();
    return this.history.goToNoHistory(bidInfo, { linkType: 'Building', buildingId });
  }
}

/** In the words of its table. */
function asBuilding({ name, ...fields }: Partial<FormRecord>): Partial<CustomerBuilding> {
  return { ...fields, ...(name !== undefined && { buildingname: name }) };
}
