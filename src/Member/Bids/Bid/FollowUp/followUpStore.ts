import { computed, inject, Injectable, signal } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { changedNames, withPartners } from '@/common/Forms/changedFields';
import { ScreenSave } from '@/common/Forms/screenSave';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { isSameLink, linkOf, type PlaceLink } from '@/domain/Bids/Records/placeLink';
import type { FollowUpReminder, FollowUpSchedule } from '@/domain/FollowUps/followUp';
import { FollowUpPrefsService } from '@/domain/FollowUps/followUpPrefsService';
import { FollowUpsService } from '@/domain/FollowUps/followUpsService';
import type { FollowUpType } from '@/domain/FollowUps/followUpTitles';
import { BidShell } from '../bidShell';
import { AddresseeChooser } from './addresseeChooser';
import { dateProblem, hasRows, isChanged, withEntered, type Entry } from './entry';
import { FollowUpReader, type BidFollowUps } from './followUpReader';
import { addressedTo, type Addressee } from './template';

/** How long the marks of wrong dates stay once their message is closed. */
const markTime = 3000;

/** The follow-ups of the open bid. For the `providers` of their tab. */
@Injectable()
export class FollowUpStore {
  private readonly shell = inject(BidShell);
  private readonly reader = inject(FollowUpReader);
  private readonly templates = inject(FollowUpPrefsService);
  private readonly followUps = inject(FollowUpsService);
  private readonly addressees = inject(AddresseeChooser);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly network = inject(NetworkService);

  readonly page = new PageLoad(() => this.reader.read(this.shell.bid()));
  /** Not a `computed`, which wouldn't tell of an edit after "Don't Save". */
  readonly isChanged = () => this.entries().some(isChanged);
  /** What is wrong with the dates, by type. */
  readonly problems = signal<Partial<Record<FollowUpType, string>>>({});
  private readonly entries = computed(() => this.page.value()?.entries ?? []);
  /** Some of the bid's rows could not be made. */
  private lacksRows = false;

  readonly tomorrow = computed(() => this.loaded().tomorrow);

  entryOf(type: FollowUpType): Entry {
    return this.entries().find((entry) => entry.type === type)!;
  }

  change(type: FollowUpType, fields: Partial<FollowUpSchedule>): void {
    this.update(type, (entry) => ({ ...entry, info: { ...entry.info, ...fields } }));
  }

  /** The reminder dialog has stored these already. */
  takeReminder(type: FollowUpType, reminder: FollowUpReminder): void {
    this.update(type, (entry) => ({
      ...entry,
      info: { ...entry.info, ...reminder },
      stored: { ...entry.stored, ...reminder },
    }));
  }

  /** Before anything is scheduled. One row of the bid's own is enough. */
  async prepareBid(): Promise<boolean> {
    return this.hasOwnRows() || this.createRows(() => this.hasOwnRows());
  }

  /** Before this follow-up is sent, or edited apart from the others. */
  async prepare(type: FollowUpType): Promise<boolean> {
    const isReady = () => hasRows(this.entryOf(type));
    return (this.network.isOfflineApp() && isReady()) || this.createRows(isReady);
  }

  async save(): Promise<void> {
    // A colleague may have moved the bid to another customer, which removes its follow-ups.
    if (!this.network.isOfflineApp() && !(await this.createRows(() => this.hasOwnRows()))) return;
    return this.saving.run({
      check: () => this.hasValidDates(),
      // Only what the user has changed: the server may have sent another one meanwhile.
      write: async () =>
        together(
          this.entries()
            .filter(isChanged)
            .map((entry) => this.saveSchedule(entry)),
        ),
      failureText: 'The follow-ups could not be saved. Please try again.',
    });
  }

  private hasOwnRows(): boolean {
    return this.lacksRows
      ? this.entries().every(hasRows)
      : this.entries().some(({ template }) => template.id != null);
  }

  /** Gives the bid the rows that it still lacks, unless those that it has by now are enough. */
  private async createRows(isEnough: () => boolean): Promise<boolean> {
    if (!this.online.onlineOrNotice()) return false;
    let addressee: Addressee | undefined;
    let isDone = false;
    await this.saving.run({
      busyText: 'Loading',
      check: async () => {
        let place = await this.readAnew();
        while (!isEnough()) {
          addressee = await this.addressees.choose(place);
          if (!addressee) return false;
          // Once more, since the choice may have taken a while.
          const latest = await this.readAnew();
          if (isSameLink(place, latest)) break;
          place = latest;
        }
        return true;
      },
      write: async () => {
        if (isEnough()) return { outcome: 'saved', data: undefined };
        this.lacksRows = true;
        return together(this.entries().flatMap((entry) => this.createMissing(entry, addressee!)));
      },
      // No save mark: what the user has chosen isn't saved yet.
      leave: () => {
        this.lacksRows = false;
        isDone = true;
      },
      failureText: 'The follow-ups could not be prepared. Please try again.',
    });
    return isDone;
  }

  /**
   * Gives where the bid is by now. Since the tab was opened a colleague may have moved it, handed it on or made its rows,
   * and each follow-up would go to the former customer, or twice.
   */
  private async readAnew(): Promise<PlaceLink> {
    await this.shell.reloadBidData();
    const bid = this.shell.bid();
    const latest = await this.reader.read(bid);
    const entries = latest.entries.map((found) => withEntered(found, this.entryOf(found.type)));
    this.page.value.set({ ...latest, entries });
    return linkOf(this.shell.trade, bid);
  }

  private createMissing(entry: Entry, addressee: Addressee): Promise<SaveResult>[] {
    const writes = [];
    if (entry.template.id == null) writes.push(this.createTemplate(entry, addressee));
    if (entry.info.id == null) writes.push(this.createSchedule(entry, addressee));
    return writes;
  }

  private async createTemplate({ type, template }: Entry, addressee: Addressee): Promise<SaveResult> {
    const { id: reportId, userAccessId } = this.shell.bid();
    const own = { ...addressedTo(addressee, template, this.loaded().sender), userAccessId };
    const row = this.templates.prepPrefForSave({ ...own, reportId, followUpType: type });
    const result = await this.templates.liveOnly.create(row);
    if (result.outcome === 'saved') {
      this.update(type, (entry) => ({ ...entry, template: { ...own, id: result.data.id } }));
    }
    return result;
  }

  private async createSchedule({ type, stored }: Entry, addressee: Addressee): Promise<SaveResult> {
    const { employee } = this.loaded().sender;
    const defaults = {
      remindEmail: employee?.email ?? '',
      remindText: employee?.mobile ?? '',
      useSecondaryBuilding: addressee.useSecondaryBuilding,
    };
    return this.createRow(type, { ...stored, ...defaults }, defaults);
  }

  private async saveSchedule({ type, info, stored, unclear = [] }: Entry): Promise<SaveResult> {
    const { id } = info;
    const [now, before] = [info, stored].map((row) => this.followUps.prepInfoForSave(row));
    const changes = withPartners(now, [...changedNames(now, before), ...unclear]);
    const result =
      id == null ? await this.createRow(type, info) : await this.followUps.save(id, { id, ...changes });
    if (result.outcome !== 'failed')
      this.update(type, (entry) => ({ ...entry, stored: { ...info, id: entry.info.id }, unclear: [] }));
    else if (result.failure.isUnclear)
      this.update(type, (entry) => ({ ...entry, unclear: Object.keys(changes) }));
    return result;
  }

  /** Never queued: the next save needs its id. */
  private async createRow(
    type: FollowUpType,
    row: FollowUpSchedule,
    changes: Partial<FollowUpSchedule> = {},
  ): Promise<SaveResult> {
    const own = { ...row, reportId: this.shell.bid().id, followUpType: type };
    const result = await this.followUps.liveOnly.create(this.followUps.prepInfoForSave(own));
    if (result.outcome === 'saved') {
      const { id } = result.data;
      this.update(type, (entry) => ({
        ...entry,
        info: { ...entry.info, ...changes, id },
        stored: { ...row, id },
      }));
    }
    return result;
  }

  private async hasValidDates(): Promise<boolean> {
    const { entries, tomorrow } = this.loaded();
    const problems = entries
      .map(({ type, info }) => [type, dateProblem(info, tomorrow)] as const)
      .filter(([, problem]) => problem);
    if (!problems.length) return true;
    this.problems.set(Object.fromEntries(problems));
    await this.modals.openErrorModal(problems[0][1]).result;
    setTimeout(() => this.problems.set({}), markTime);
    return false;
  }

  private loaded(): BidFollowUps {
    return this.page.value()!;
  }

  private update(type: FollowUpType, change: (entry: Entry) => Entry): void {
    this.page.value.update(
      (page) =>
        page && {
          ...page,
          entries: page.entries.map((entry) => (entry.type === type ? change(entry) : entry)),
        },
    );
  }
}
