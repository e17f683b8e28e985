import { computed, inject, Injectable, signal } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { changedNames, withPartners } from '@/common/Forms/changedFields';
import { ScreenSave } from '@/common/Forms/screenSave';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import type { FollowUpReminder, FollowUpSchedule } from '@/domain/FollowUps/followUp';
import { FollowUpPrefsService } from '@/domain/FollowUps/followUpPrefsService';
import { FollowUpsService } from '@/domain/FollowUps/followUpsService';
import type { FollowUpType } from '@/domain/FollowUps/followUpTitles';
import { BidShell } from '../bidShell';
import { linkOf } from '../Info/infoRules';
import { AddresseeChooser } from './addresseeChooser';
import { dateProblem, hasRows, isChanged, withStoredRows, type Entry } from './entry';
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

  readonly page = new PageLoad(() => this.reader.read(this.shell.bid()));
  readonly isChanged = computed(() => this.entries().some(isChanged));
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
    const hasOwn = !this.lacksRows && this.entries().some(({ template }) => template.id != null);
    return hasOwn || this.createRows();
  }

  /** Before this follow-up is sent, or edited apart from the others. */
  async prepare(type: FollowUpType): Promise<boolean> {
    return hasRows(this.entryOf(type)) || this.createRows();
  }

  save(): Promise<void> {
    return this.saving.run({
      check: () => this.hasValidDates(),
      // Only what the user has changed: the server may have sent another one meanwhile.
      write: async () => {
        const changed = () => this.entries().filter(isChanged);
        if (changed().some(({ info }) => info.id == null)) await this.takeStoredRows();
        return together(changed().map((entry) => this.saveSchedule(entry)));
      },
      failureText: 'The follow-ups could not be saved. Please try again.',
    });
  }

  /** Gives the bid the rows that it still lacks, addressed to the customer. */
  private async createRows(): Promise<boolean> {
    if (!this.online.onlineOrNotice()) return false;
    let addressee: Addressee | undefined;
    let isDone = false;
    await this.saving.run({
      busyText: 'Loading',
      check: async () => {
        await this.takeStoredRows();
        if (this.entries().every(hasRows)) return true;
        addressee = await this.addressees.choose(linkOf(this.shell.trade, this.shell.bid()));
        return !!addressee;
      },
      write: async () => {
        if (!addressee) return { outcome: 'saved', data: undefined };
        this.lacksRows = true;
        // Once more, since the choice may have taken a while.
        await this.takeStoredRows();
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

  /** A colleague may have made them since the tab was opened, and each would go out twice. */
  private async takeStoredRows(): Promise<void> {
    const stored = await this.reader.readStored(this.shell.bid(), this.loaded().sender);
    for (const found of stored) this.update(found.type, (entry) => withStoredRows(entry, found));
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
