/*
 * Lists the inspection's history and opens what lies behind an entry: a note, photos or an email.
 * Entries and preferences come from two loads in the InspectionScreenState, which the note's
 * screen updates as well, so a saved note shows here without more ado. Both loads share one page
 * state and one retry. An entry's historyType picks its opener, which reads the inspection's id or
 * status from the state when it is called.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { formatTime } from '@/common/Filters/formatTime';
import { HistoryService } from '@/common/Navigation/historyService';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { ImageScreens } from '@/domain/Images/imageScreens';
import type { InspectionEntry } from '@/domain/Inspections/inspectionEntry';
import { InspectionEmailService } from '@/domain/Inspections/email/inspectionEmailService';
import { EntryLine } from '@/domain/Tasks/entryLine/entryLine';
import { retryFailed, tabState } from '@/domain/Tasks/tabState';
import { isAtDesk } from '../isAtDesk';
import { fillInspectionHeader } from '../fillInspectionHeader';
import { InspectionScreenState } from '../inspectionScreenState';

/** The History tab: all that has happened to the inspection. */
@Component({
  selector: 'sv-inspection-history',
  templateUrl: './inspectionHistory.html',
  styleUrl: '../tab.scss',
  imports: [EntryLine, Icon, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionHistoryController {
  private readonly state = inject(InspectionScreenState);
  private readonly photos = inject(ImageScreens);
  private readonly mail = inject(InspectionEmailService);
  private readonly online = inject(OnlineGuard);
  private readonly history = inject(HistoryService);
  private readonly timeZones = inject(TimeZoneService);
  private readonly loads = [this.state.entries, this.state.info];

  protected readonly prefs = this.state.info.value;
  protected readonly entries = computed(() => this.state.entries.value() ?? []);
  protected readonly loadState = computed(() => tabState(this.loads, this.entries()));
  protected readonly retry = () => retryFailed(this.loads);

  /**
   * Worked out once, while the component is built; a template set later doesn't change it.
   */
  private readonly showsTimes = isAtDesk() && !!this.state.inspection().inspectionTemplateId;

  /**
   * The keys must match historyType to the letter, blanks and case included, because openerOf
   * looks them up directly.
   */
  private readonly openers: Partial<Record<string, (entry: InspectionEntry) => unknown>> = {
    comment: (entry) => this.openNote(entry),
    'image added': (entry) => this.openPhotos(entry),
    'images added': (entry) => this.openPhotos(entry),
    emailed: (entry) => this.openEmail(entry),
  };

  constructor() {
    fillInspectionHeader();
  }

  /** Nothing for an entry that has no more to show. */
  protected openerOf({ historyType }: InspectionEntry) {
    return this.openers[historyType];
  }

  /** Of the schedule that it was created with. */
  protected timesOf({ historyType, startTime, endTime, anyTime }: InspectionEntry): string {
    if (!this.showsTimes || historyType !== 'created') return '';
    // Number accepts both 1 and '1'. Without a start time an end time is left out, even if there
    // is one.
    if (!startTime) return Number(anyTime) === 1 ? ', Any Time' : '';
    const zone = this.prefs()?.timezonePref;
    const shown = (moment: string) => formatTime(this.timeZones.getClockTime(moment, zone));
    // flatMap drops a missing time, so the dash stands only between two. With S and E as the
    // formatted times this gives ", S - E", or ", S" when there is no end.
    return `, ${[startTime, endTime].flatMap((moment) => (moment ? shown(moment) : [])).join(' - ')}`;
  }

  private openNote({ id: historyId, localHistoryId, comment }: InspectionEntry): void {
    const { inspectionStatus: status } = this.state.inspection();
    // NoteOnScreen starts its draft from this comment and saves under this historyId. The type
    // sends the note to the history entries; with "Inspects" it would go to the selected item.
    const params = { type: 'Inspections', historyId, localHistoryId, comment, status };
    void this.history.go('member.inspections.detail.comment', params);
  }

  private openPhotos(historyEntry: InspectionEntry): void {
    const { id: itemId, inspectionStatus: status } = this.state.inspection();
    void this.photos.openHistoryEntry({ type: 'Inspections', itemId, historyEntry, status });
  }

  private openEmail(entry: InspectionEntry): void {
    const prefs = this.prefs();
    // Without preferences the click does nothing, and onlineOrNotice isn't even asked. They are
    // needed below for the date order and the time zone.
    if (!prefs || !this.online.onlineOrNotice()) return;
    const { id } = this.state.inspection();
    void this.mail.openEmailHistoryModal(entry, id, prefs.datePref, prefs.timezonePref);
  }
}
