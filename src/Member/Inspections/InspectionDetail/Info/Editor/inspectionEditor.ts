/*
 * Loads the schedule of the inspection on show, keeps the form's values beside the stored ones,
 * and saves what differs. A load fills both signals and gives the draft its base, while edits
 * reach only the values. From the difference come the changed keys, the answer for
 * CheckChangesService and the offer to update future inspections. A save checks, writes, updates
 * the shared state and reloads; if the user chose so, a second run then carries the keys into the
 * template.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import type { MenuOption } from '@/common/Frame/headerContract';
import { HistoryService } from '@/common/Navigation/historyService';
import { resultOf } from '@/common/Requests/saveResult';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { ContentEditable } from '@/common/Widgets/editable/contentEditable';
import { Field } from '@/common/Widgets/field/field';
import { IntInput } from '@/common/Widgets/numberInput/intInput';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { withFields } from '@/domain/Inspections/editedInspection';
import type { ShownInspection } from '@/domain/Inspections/inspection';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { EditedSchedules, ScheduleDraft } from '@/domain/Tasks/editSchedule/editedSchedule';
import { ScheduleFields } from '@/domain/Tasks/editSchedule/scheduleFields';
import { timesProblem } from '@/domain/Tasks/editSchedule/scheduleRules';
import { SchedulerDialogs } from '@/domain/Tasks/scheduler/schedulerDialogs';
import { SchedulerService } from '@/domain/Tasks/scheduler/schedulerService';
import { ChangedKeys } from '../../changedKeys';
import { InspectionScreenState } from '../../inspectionScreenState';
import type { InspectionPrefs } from '../inspectionChanges';
import { changedFields, offersFutureUpdate, type EditorValues } from './editorRules';

/** Schedule, budget and notes in one form, where the screen is wide. The header's "Save" saves them. */
@Component({
  selector: 'sv-inspection-editor',
  templateUrl: './inspectionEditor.html',
  styleUrl: './inspectionEditor.scss',
  imports: [ContentEditable, Field, FormsModule, IntInput, PageState, ScheduleFields],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionEditor {
  readonly prefs = input.required<InspectionPrefs>();

  private readonly state = inject(InspectionScreenState);
  private readonly changed = inject(ChangedKeys);
  private readonly schedules = inject(EditedSchedules);
  private readonly inspections = inject(InspectionService);
  private readonly scheduler = inject(SchedulerService);
  private readonly dialogs = inject(SchedulerDialogs);
  private readonly timeZones = inject(TimeZoneService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  private readonly fields = viewChild(ScheduleFields);

  /**
   * What the form shows, while stored is what it is compared with. Both are undefined until the
   * first load is done, and until then change and save do nothing.
   */
  protected readonly values = signal<EditorValues | undefined>(undefined);
  private readonly stored = signal<EditorValues | undefined>(undefined);
  protected readonly load = new PageLoad(async () => {
    const { id, timeHrs = null, timeMin = null, notes } = this.state.inspection();
    const { values: schedule, limits } = await this.schedules.load({
      type: 'Inspection',
      id,
      ...this.prefs(),
    });
    const values = { schedule, timeHrs, timeMin, notes };
    // Both signals get the same object, so nothing counts as changed right after a load. An edit
    // puts a new object into values and leaves stored alone.
    this.values.set(values);
    this.stored.set(values);
    this.draft.markSaved(this.toRecord(values));
    return limits;
  });

  /**
   * Declared below the load that uses it. That works because the use comes after an await, when
   * all fields have been set.
   */
  private readonly draft = new ScheduleDraft<Partial<ReturnType<InspectionEditor['toRecord']>>>({});

  private readonly changes = computed(() => {
    const [now, before] = [this.values(), this.stored()];
    return now && before ? changedFields(now, before) : [];
  });
  /** A new date alone is no change of the template's. */
  private readonly keys = computed(() => [
    ...new Set([...this.changed.keys(), ...this.changes().filter((key) => key !== 'scheduledDate')]),
  ]);

  /** For the header. */
  readonly saveOption = computed((): Partial<MenuOption> => {
    const today = this.timeZones.getTodayTZ(this.prefs().timezonePref);
    const date = this.values()?.schedule.date ?? null;
    // A new date alone leaves the keys empty and brings no offer. New notes bring one if the
    // inspection has a scheduled template and its date is today or later.
    const showSaveMenu = offersFutureUpdate(this.state.inspection(), this.keys(), date, today);
    return { innerText: 'Save', showSaveMenu, click: (updatesFuture) => this.save(!!updatesFuture) };
  });

  protected readonly mayEditNotes = computed(() => this.state.inspection().inspectionStatus === 'Open');

  constructor() {
    inject(CheckChangesService).follow(() => this.changes().length > 0);
  }

  protected change(values: Partial<EditorValues>): void {
    this.values.update((all) => all && { ...all, ...values });
  }

  private async save(updatesFuture: boolean): Promise<void> {
    // Read once at the start, so that the check, the write and the template's update work with the
    // same values. The reload during the save empties changes, and further edits would alter both.
    const [values, keys] = [this.values(), this.keys()];
    if (!values) return;
    const { id } = this.state.inspection();
    this.draft.change(this.toRecord(values));
    let isSaved = false;
    let sent: Partial<ShownInspection> = {};
    await this.saving.run({
      // The form is validated first, so the question about future inspections isn't asked for
      // input that can't be saved.
      check: async () => this.isValid(values) && (!updatesFuture || (await this.confirmUpdate(keys))),
      write: () => this.draft.save((changes) => this.inspections.save(id, { id, ...(sent = changes) })),
      update: async (saved) => {
        isSaved = true;
        // The write has filled sent by now. Where the reply holds the same field, the reply wins.
        const fields = this.inspections.createFrom({ ...sent, ...saved });
        this.state.inspection.update((inspection) => withFields(inspection, fields));
        // Moves the base up before the reload, so these values no longer count as changed even if
        // the reload fails.
        this.stored.set(values);
        // They drop out of changes now, but keys also reads ChangedKeys, so they can still be
        // offered for the template later.
        this.changed.add(keys);
        // Colleagues may have changed the rest.
        await this.load.reload();
      },
      leave: updatesFuture ? () => undefined : undefined,
    });
    // isSaved is set only in update, so the template isn't touched unless the inspection itself
    // was stored.
    if (isSaved && updatesFuture) await this.updateFuture(keys);
  }

  /**
   * Load and save both build the record here, schedule converted with the same time zone
   * preference, so the draft compares like with like.
   */
  private toRecord({ schedule, timeHrs, timeMin, notes }: EditorValues) {
    return { ...this.schedules.toStored(schedule, this.prefs().timezonePref), timeHrs, timeMin, notes };
  }

  private async confirmUpdate(changedKeys: string[]): Promise<boolean> {
    const data = this.state.inspection();
    const { datePref } = this.prefs();
    const dialog = this.dialogs.showApplyChangesModal({
      dataType: 'inspection',
      data,
      changedKeys,
      datePref,
      today: null,
      isItem: true,
    });
    return !!(await dialog.result);
  }

  /** The inspection itself is saved by now. */
  private updateFuture(keys: string[]): Promise<void> {
    // The template id is taken as present below, because offersFutureUpdate makes no offer without
    // one.
    const { id, inspectionTemplateId } = this.state.inspection();
    return this.saving.run({
      write: () =>
        resultOf(() => this.scheduler.updateTemplateByItem('inspection', id, inspectionTemplateId!, keys)),
      leave: async () => {
        await this.modals.openConfirmModal('Inspections Updated!');
        await this.history.goBack();
      },
      busyText: 'Processing',
      failureText: 'This inspection is saved, but the future ones could not be updated. Please try again.',
    });
  }

  private isValid({ schedule, timeMin }: EditorValues): boolean {
    const fields = this.fields();
    const minutes = Number(timeMin) > 59 ? 'Minutes must be less than 60' : undefined;
    // Only the first problem is reported: unreadable input, then the times, then the minutes. So
    // 75 minutes are mentioned only once the times are in order, while 59 pass.
    const problem = fields?.unreadable() ?? timesProblem(schedule) ?? minutes;
    if (problem) this.modals.openErrorModal(problem);
    // With the schedule fields not rendered, fields is undefined and the form counts as invalid.
    return !problem && !!fields?.isValid();
  }
}
