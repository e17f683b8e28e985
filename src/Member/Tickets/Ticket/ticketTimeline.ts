import { computed, DestroyRef, inject, Injectable } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { TicketHistoryStore, type TimeLineEntry } from '@/domain/Tickets/offline/ticketHistoryStore';
import { isImageEntry } from '@/domain/Tickets/ticketHistory';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { TicketScreenState } from './ticketScreenState';

const isNote = ({ type }: TimeLineEntry) => type === 'comment';

const waitsOnPhone = ({ localHistoryId, images }: TimeLineEntry) =>
  !!localHistoryId || !!images?.some(({ localImageId }) => localImageId);

/** The entries of the ticket on show, newest first, as its three tabs list them. */
@Injectable()
export class TicketTimeline {
  private readonly ticket = inject(TicketScreenState).ticket;
  private readonly store = inject(TicketHistoryStore);
  private readonly translations = inject(ListTranslations);

  readonly entries = new PageLoad<TimeLineEntry[]>((showFirst) =>
    this.store.load(this.ticket(), (entries) => {
      this.translations.translate('ticketNotes', entries.filter(isNote));
      showFirst(entries);
    }),
  );

  private readonly all = computed(() => this.entries.value() ?? []);
  readonly history = computed(() => this.all().filter((entry) => !isNote(entry) && !isImageEntry(entry)));
  readonly notes = computed(() => this.all().filter(isNote));
  readonly images = computed(() => this.all().filter(isImageEntry));

  constructor() {
    const catchUp = () => {
      if (this.all().some(waitsOnPhone) || this.entries.state() === 'failed') void this.entries.readAgain();
    };
    for (const event of ['syncComplete', 'quietSyncComplete'] as const) {
      inject(AppEvents).on(event, catchUp, inject(DestroyRef));
    }
  }

  /** Shows an entry that has just been stored. */
  addEntry(entry: TimeLineEntry): void {
    if (isNote(entry) && entry.id) this.translations.translate('ticketNotes', [entry]);
    this.change((entries) => [entry, ...entries]);
  }

  removeEntry({ id, localHistoryId }: TimeLineEntry): void {
    const isSame = (entry: TimeLineEntry) => (id ? entry.id === id : entry.localHistoryId === localHistoryId);
    // An entry that was uploaded since it was opened is in the list under its new id.
    if (this.all().some(isSame)) this.change((entries) => entries.filter((entry) => !isSame(entry)));
    else void this.entries.reload();
  }

  /** An answer that is still under way may be from before the change. */
  private change(edit: (entries: TimeLineEntry[]) => TimeLineEntry[]): void {
    const entries = this.entries.value();
    if (entries) this.entries.value.set(edit(entries));
    if (!entries || this.entries.busy()) void this.entries.readAgain();
  }
}
