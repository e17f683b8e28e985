import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { runOnce } from '@/common/Utils/runOnce';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PhotoCopies } from '@/domain/Images/photoCopies';
import type { InspectionEntry } from '@/domain/Inspections/inspectionEntry';
import { withDraft } from '@/domain/Inspections/inspectDraft';
import { InspectionHistoryStore } from '@/domain/Inspections/offline/inspectionHistoryStore';
import { InspectionTicketRequests } from '@/domain/Inspections/offline/inspectionTicketRequests';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import type { ShownInspection } from '@/domain/Inspections/inspection';
import { isUnsent, type ShownArea, type ShownItem } from '@/domain/Inspections/rating';
import { SignatureStore } from '@/domain/Inspections/signatures/signatureStore';
import { calculateTotalBuildingScore, isSameInspect, withInspect } from '@/domain/Inspections/scores';
import { SendFirst } from '@/domain/Sync/sendFirst';
import { DatePrefsReader, type DatePrefs } from '@/domain/Tasks/datePrefs';
import { TaskPlaceReader, type TaskPlace } from '@/domain/Tasks/place/taskPlace';
import { ScheduleService } from '@/domain/Tasks/scheduleService';
import { TaskTimeReader } from '@/domain/TimeClock/taskTime';
import { LOADED_INSPECTION } from './inspectionLoader';
import { InspectionMail } from './inspectionMail';
import { InspectionSelection } from './inspectionSelection';
import { hasStarted, maySeeContactInfo } from './inspectionRights';

const historyRefresh = 60_000;

/** What the tabs of an inspection share. Its loads start together on entry, and none waits for another. */
@Injectable()
export class InspectionScreenState {
  private readonly inspects = inject(InspectStore);
  private readonly photoCopies = inject(PhotoCopies);
  private readonly history = inject(InspectionHistoryStore);
  private readonly signatureStore = inject(SignatureStore);
  private readonly places = inject(TaskPlaceReader);
  private readonly datePrefs = inject(DatePrefsReader);
  private readonly times = inject(TaskTimeReader);
  private readonly schedules = inject(ScheduleService);
  private readonly mail = inject(InspectionMail);
  private readonly online = inject(OnlineGuard);
  private readonly saving = inject(ScreenSave);
  private readonly sending = inject(SendFirst);
  private readonly selection = inject(InspectionSelection);
  private readonly ends = inject(DestroyRef);

  private lastTurn: Promise<unknown> = Promise.resolve();

  readonly user = inject(SignedInUser).record;
  readonly fromTicket = !!inject(UIRouterGlobals).params['fromTicket'];
  /** A tab that changes the inspection sets a changed copy. */
  readonly inspection = signal(inject(LOADED_INSPECTION));

  readonly info = new PageLoad<TaskPlace & DatePrefs>(async () => {
    const [place, prefs] = await Promise.all([this.places.read(this.inspection()), this.datePrefs.read()]);
    return { ...place, ...prefs };
  });
  /** The areas with all that was rated in them: the one copy that every tab reads and replaces. */
  readonly areas = new PageLoad(async () => {
    const [areas] = await Promise.all([this.inspects.load(this.inspection().id), this.selection.isRestored]);
    this.selection.forgetDeleted(areas);
    await this.selection.followUploads();
    // Colleagues may have rated since the inspection was read.
    if (this.inspection().inspectionStatus === 'Open') {
      const score = calculateTotalBuildingScore(areas);
      this.inspection.update((inspection) => ({ ...inspection, score }));
    }
    const inspects = areas.flatMap((area) => area.inspects);
    void this.photoCopies.fetch(
      'Inspects',
      inspects.flatMap(({ inspectItems }) => inspectItems),
    );
    return areas;
  });
  readonly signatures = new PageLoad(() => this.readSignatures());
  readonly selected = this.selection.selected;
  readonly selectedArea = computed(() => {
    const { areaId } = this.selected();
    return this.areas.value()?.find(({ id }) => String(id) === String(areaId));
  });
  readonly selectedInspect = computed(() => {
    const { inspect } = this.selected();
    return inspect && this.selectedArea()?.inspects.find((other) => isSameInspect(other, inspect));
  });
  /** With all that is changed in it and not yet saved. */
  readonly editedInspect = computed(() => {
    const inspect = this.selectedInspect();
    return inspect && withDraft(inspect, this.selection.draft());
  });
  readonly selectedItem = computed(() =>
    this.selectedInspect()?.inspectItems.find(({ itemId }) => itemId === this.selected().itemId),
  );
  readonly entries: PageLoad<InspectionEntry[]> = new PageLoad((showFirst) =>
    this.history.load(this.inspection().id, showFirst, this.entries.value()),
  );
  readonly startedInspection = computed(() => hasStarted(this.user, this.entries.value() ?? []));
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

  readonly emailInspection = runOnce(async () => {
    if (!this.online.onlineOrNotice() || !(await this.sendRatings('Email the inspection without them?')))
      return;
    // They may still be loading.
    const read = () => this.readSignatures();
    const signatures = this.signatures.value() ?? (await this.saving.readFirst(read, () => ({})));
    const isSigned = Object.keys(signatures).length > 0;
    if (await this.mail.start(this.inspection(), isSigned)) void this.entries.reload();
  });

  /**
   * In the background: it neither fails visibly nor undoes what was shown meanwhile. One at a time, since a slow line may
   * take longer than a minute.
   */
  private readonly refreshEntries = runOnce(async () => {
    if (this.entries.busy()) return;
    const before = this.entries.value();
    const entries = await this.history.load(this.inspection().id, undefined, before).catch(() => undefined);
    if (entries && this.entries.value() === before) this.entries.value.set(entries);
  });

  constructor() {
    const events = inject(AppEvents);
    events.on('syncComplete', () => this.reloadAll(), this.ends);
    events.on('quietSyncComplete', () => this.catchUp(), this.ends);
    const link = (ticket: Partial<ShownInspection>) =>
      this.inspection.update((inspection) => ({ ...inspection, ...ticket }));
    inject(InspectionTicketRequests).whenCreated(this.inspection, link, this.ends);
    if (inject(NetworkService).isOfflineApp()) return;
    const refresh = setInterval(() => void this.refreshEntries(), historyRefresh);
    this.ends.onDestroy(() => clearInterval(refresh));
  }

  /** One change or fresh read of the areas at a time: an answer from before a change would undo it. */
  inTurn<T>(work: () => Promise<T>): Promise<T> {
    const run = this.lastTurn.then(work);
    this.lastTurn = run.catch(() => undefined);
    return run;
  }

  /** The ratings that are still on the phone. If some can't be sent, the user decides. */
  sendRatings(question: string): Promise<boolean> {
    const isWaiting = async (isSynced: boolean) => {
      // Also waits for what a sync has read again at its end.
      const read = async () => {
        if (this.areas.busy()) await this.areas.reload();
      };
      await this.saving.readFirst(
        () => this.inTurn(read),
        () => undefined,
      );
      // Their score is worked out at the end of the sync.
      return !isSynced || !!this.areas.value()?.some(waitsOnPhone);
    };
    return this.sending.run(
      isWaiting,
      `Some ratings could not be sent. They are still on this phone.<br><br>${question}`,
    );
  }

  /** Shows a rated item of the selected inspect as it is now, with its new note or photos. */
  changeItem(item: ShownItem): void {
    const inspect = this.selectedInspect();
    if (!inspect) return;
    const inspectItems = inspect.inspectItems.map((other) => (other.itemId === item.itemId ? item : other));
    this.areas.value.update((areas) => areas && withInspect(areas, { ...inspect, inspectItems }));
    if (this.areas.busy()) this.reloadAreas();
  }

  /** Nobody has asked for it, so the old ones stay if it fails. */
  reloadAreas(): void {
    void this.inTurn(() => this.areas.readAgain());
  }

  private readSignatures() {
    return this.signatureStore.load(this.inspection().id);
  }

  /** While there was no signal, others may have changed or deleted what is on show. */
  private reloadAll(): void {
    this.reloadAreas();
    void this.entries.readAgain();
  }

  /** After a sync the server's ids take the place of the phone's. */
  private catchUp(): void {
    if (this.areas.state() === 'failed' || this.areas.value()?.some(waitsOnPhone)) this.reloadAreas();
    const waits = this.entries
      .value()
      ?.some(
        ({ localHistoryId, images }) => localHistoryId || images?.some(({ localImageId }) => localImageId),
      );
    if (this.entries.state() === 'failed' || waits) void this.entries.readAgain();
  }
}

const waitsOnPhone = ({ inspects }: ShownArea) => inspects.some(isUnsent);
