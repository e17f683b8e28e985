import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { ImageScreens } from '@/domain/Images/imageScreens';
import { DatePrefsReader, type DatePrefs } from '@/domain/Tasks/datePrefs';
import { ScheduleService } from '@/domain/Tasks/scheduleService';
import { TicketStore } from '@/domain/Tickets/offline/ticketStore';
import { TicketEmailService } from '@/domain/Tickets/ticketEmailService';
import { TaskTimeReader, type TaskTime } from '@/domain/TimeClock/taskTime';
import { LOADED_TICKET } from './ticketLoader';
import { TaskPlaceReader, type TaskPlace } from '@/domain/Tasks/place/taskPlace';
import { maySeeContactInfo } from './ticketRights';

const noTime: TaskTime = { timesheets: [], usersCheckedIn: false };

/** What the tabs of a ticket share. Its loads start together on entry, and none waits for another. */
@Injectable()
export class TicketScreenState {
  private readonly store = inject(TicketStore);
  private readonly places = inject(TaskPlaceReader);
  private readonly datePrefs = inject(DatePrefsReader);
  private readonly times = inject(TaskTimeReader);
  private readonly schedules = inject(ScheduleService);
  private readonly network = inject(NetworkService);
  private readonly screens = inject(HistoryService);
  private readonly photos = inject(ImageScreens);
  private readonly mail = inject(TicketEmailService);
  private prefsRead?: Promise<DatePrefs>;

  readonly user = inject(SignedInUser).record;
  readonly fromInspection = !!inject(UIRouterGlobals).params['fromInspection'];
  /** A tab that changes the ticket sets a changed copy. */
  readonly ticket = signal(inject(LOADED_TICKET));

  readonly prefs = new PageLoad(() => this.readPrefs());
  readonly info = new PageLoad<TaskPlace & DatePrefs>(async () => {
    const [place, prefs] = await Promise.all([this.places.read(this.ticket()), this.readPrefs()]);
    return { ...place, ...prefs };
  });
  readonly time = new PageLoad(() => this.readTime());

  readonly hideContactInfo = computed(() => {
    const customer = this.info.value()?.customer;
    return !customer || !maySeeContactInfo(this.user, customer.isProspect);
  });
  /** In the user's time zone; unset until that is known. */
  readonly schedule = computed(() => {
    const prefs = this.info.value();
    return prefs && this.schedules.readSchedule(this.ticket(), prefs.timezonePref);
  });

  constructor() {
    this.store.whenUploaded(this.ticket, (id) => void this.goOnAs(id), inject(DestroyRef));
    // A ticket that was opened without a signal has no timesheets yet.
    const readMissingTime = () => {
      const time = this.time.value();
      if (time && !time.totalTime) void this.time.reload();
    };
    inject(AppEvents).on('syncComplete', readMissingTime, inject(DestroyRef));
  }

  getTimesheetData(): Promise<void> {
    return this.time.reload();
  }

  async addComment(): Promise<void> {
    await this.screens.go('member.tickets.ticket.ticketComment', { comment: null });
  }

  goToImageGallery(): Promise<void> {
    const { id, localId } = this.ticket();
    return this.photos.openGallery({ type: 'Tickets', id, localId });
  }

  emailTicket(): Promise<void> {
    return this.mail.emailTicket(this.ticket());
  }

  /** After the ticket's upload: its id at once, then what else the server has given it, such as its number. */
  private async goOnAs(id: string): Promise<void> {
    const uploaded = { ...this.ticket(), id, localId: undefined };
    this.ticket.set(uploaded);
    void this.info.reload();
    void this.time.reload();
    const stored = await this.store.load({ id }).catch(() => null);
    // A change that the user made meanwhile is newer than what was read.
    if (stored)
      this.ticket.update((now) =>
        now === uploaded ? stored : { ...now, ticketNumber: stored.ticketNumber },
      );
  }

  /** Once for all who need them, and anew after a failure. */
  private readPrefs(): Promise<DatePrefs> {
    return (this.prefsRead ??= this.datePrefs.read().catch((failure: unknown) => {
      this.prefsRead = undefined;
      throw failure;
    }));
  }

  private async readTime(): Promise<TaskTime> {
    const { id, localId } = this.ticket();
    if (id && this.network.isOfflineApp()) return this.times.readOffline('Ticket', id);
    return !id || localId ? noTime : this.times.read('Ticket', id);
  }
}
