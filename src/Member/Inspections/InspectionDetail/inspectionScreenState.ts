import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { InspectionTicketRequests } from '@/domain/Inspections/offline/inspectionTicketRequests';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import { SignatureStore } from '@/domain/Inspections/signatures/signatureStore';
import type { ShownArea, ShownInspect, ShownItem } from '@/domain/Inspections/rating';
import { isSameInspect, withInspect } from '@/domain/Inspections/scores';
import { DatePrefsReader, type DatePrefs } from '@/domain/Tasks/datePrefs';
import { TaskPlaceReader, type TaskPlace } from '@/domain/Tasks/place/taskPlace';
import { ScheduleService } from '@/domain/Tasks/scheduleService';
import { TaskTimeReader } from '@/domain/TimeClock/taskTime';
import { LOADED_INSPECTION } from './inspectionLoader';
import { maySeeContactInfo } from './inspectionRights';

/** What the user works on. Ids only: the records are in `areas`. */
export interface Selection {
  areaId?: string;
  inspect?: Pick<ShownInspect, 'id' | 'localId'>;
}

/** What the tabs of an inspection share. Its loads start together on entry, and none waits for another. */
@Injectable()
export class InspectionScreenState {
  private readonly inspects = inject(InspectStore);
  private readonly signatureStore = inject(SignatureStore);
  private readonly ticketRequests = inject(InspectionTicketRequests);
  private readonly places = inject(TaskPlaceReader);
  private readonly datePrefs = inject(DatePrefsReader);
  private readonly times = inject(TaskTimeReader);
  private readonly schedules = inject(ScheduleService);
  private readonly online = inject(OnlineGuard);

  readonly user = inject(SignedInUser).record;
  readonly fromTicket = !!inject(UIRouterGlobals).params['fromTicket'];
  /** A tab that changes the inspection sets a changed copy. */
  readonly inspection = signal(inject(LOADED_INSPECTION));

  readonly info = new PageLoad<TaskPlace & DatePrefs>(async () => {
    const [place, prefs] = await Promise.all([this.places.read(this.inspection()), this.datePrefs.read()]);
    return { ...place, ...prefs };
  });
  /** The areas with all that was rated in them: the one copy that every tab reads and replaces. */
  readonly areas = new PageLoad(() => this.inspects.load(this.inspection().id));
  readonly signatures = new PageLoad(() => this.signatureStore.load(this.inspection().id));
  readonly selected = signal<Selection>({});
  readonly selectedArea = computed(() => {
    const { areaId } = this.selected();
    return this.areas.value()?.find(({ id }) => String(id) === String(areaId));
  });
  readonly selectedInspect = computed(() => {
    const { inspect } = this.selected();
    return inspect && this.selectedArea()?.inspects.find((other) => isSameInspect(other, inspect));
  });
  readonly time = new PageLoad(() => this.times.read('Inspection', this.inspection().id));

  readonly hideContactInfo = computed(() => {
    const customer = this.info.value()?.customer;
    return !customer || !maySeeContactInfo(this.user, customer.isProspect);
  });
  /** In the user's time zone; unset until that is known. */
  readonly schedule = computed(() => {
    const prefs = this.info.value();
    return prefs && this.schedules.readSchedule(this.inspection(), prefs.timezonePref);
  });
  readonly usersCheckedIn = computed(() => !!this.time.value()?.usersCheckedIn);

  constructor() {
    const until = inject(DestroyRef);
    this.inspects.whenUploaded(this.areas.value, (withIds) => this.useServerIds(withIds), until);
    this.ticketRequests.whenCreated(
      this.inspection,
      (link) => this.inspection.update((inspection) => ({ ...inspection, ...link })),
      until,
    );
  }

  /** Shows a rated item of the selected inspect as it is now, with its new note or photos. */
  changeItem(item: ShownItem): void {
    const inspect = this.selectedInspect();
    if (!inspect) return;
    const inspectItems = inspect.inspectItems.map((other) => (other.itemId === item.itemId ? item : other));
    this.areas.value.update((areas) => areas && withInspect(areas, { ...inspect, inspectItems }));
  }

  private useServerIds(withIds: (areas: readonly ShownArea[]) => ShownArea[]): void {
    this.areas.value.update((areas) => areas && withIds(areas));
    const inspect = this.selectedInspect();
    if (!inspect) return;
    const { id, localId } = inspect;
    this.selected.update((selected) => ({ ...selected, inspect: { id, localId } }));
  }

  async emailInspection(): Promise<void> {
    if (!this.online.onlineOrNotice()) return;
  }
}
