/*
 * Holds the supervisors and the choice among them as drafts, and saves the chosen one. `load`
 * builds the form, the screen edits its drafts, and `save` takes the chosen entry through `passes`
 * and `store`. An entry goes to the supervisor service and the choice to the time preferences,
 * where a supervisor is named by id and not by index. A new entry must therefore be created before
 * the choice can be stored.
 */
import { inject, Injectable } from '@angular/core';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { ScreenSave } from '@/common/Forms/screenSave';
import { toFailure } from '@/common/Requests/requestFailure';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { countryNamed, type CountryDialCode } from '@/common/Widgets/phone/countryDialCodes';
import { PhoneService } from '@/common/Widgets/phone/phoneService';
import { EmployeeSupervisorService } from '@/domain/Employees/employeeSupervisorService';
import { problemOf, type EmployeeSupervisor, type SupervisorData } from '@/domain/Employees/supervisor';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';

export type SupervisorEntry = RecordDraft<EmployeeSupervisor>;

type Choice = Pick<SupervisorData, 'contactSupervisor' | 'selectedIndex'>;

/**
 * `choice.selectedIndex` is a place in `entries`, so their order must not change while the form is
 * open.
 */
export interface SupervisorForm {
  choice: RecordDraft<Choice>;
  entries: SupervisorEntry[];
  /** The user's, for the numbers. */
  country: CountryDialCode;
}

/** Loads and saves whom the staff may contact. For the `providers` of its screen. */
@Injectable()
export class SupervisorEditor {
  private readonly supervisors = inject(EmployeeSupervisorService);
  private readonly timePrefs = inject(EmployeeTimePrefsService);
  private readonly calendar = inject(UserCalendarPreferencesService);
  private readonly phones = inject(PhoneService);
  private readonly saving = inject(ScreenSave);
  private readonly changes = inject(CheckChangesService);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly user = inject(SignedInUser);

  readonly page = new PageLoad(() => this.load());

  /**
   * Counts edits in all entries, including those that aren't chosen. Before the page has loaded
   * there is nothing to lose.
   */
  isChanged(): boolean {
    const form = this.page.value();
    return !!form && [form.choice, ...form.entries].some((draft) => draft.isChanged());
  }

  /** Only the chosen entry is saved, so the one that is left must have no unsaved changes. */
  async choose({ choice, entries }: SupervisorForm, selectedIndex: number): Promise<void> {
    // Read before the change, which overwrites it; it finds the entry that is left and is the way
    // back.
    const before = choice.values().selectedIndex;
    choice.change({ selectedIndex });
    const left = entries[before];
    if (!left.isChanged()) return;
    // A dialog that is dismissed rejects its promise. That counts as 0, so the edits are kept and
    // the former choice returns.
    const isDiscarded = await this.changes.showModal().result.catch(() => 0);
    // Puts the stored values back as the current ones, which drops the edits.
    if (isDiscarded) left.markSaved(left.stored());
    else choice.change({ selectedIndex: before });
  }

  async save(): Promise<void> {
    const form = this.page.value();
    if (!form || !this.isChanged()) return;
    const { choice, entries, country } = form;
    // Follows the choice as it stands on the screen, even if that isn't stored yet.
    const entry = entries[choice.values().selectedIndex];
    await this.saving.run({
      check: () => this.passes(entry, country),
      write: () => this.store(entry, choice),
      update: () => {
        // Takes the values at this point and not from before the check, which may have rewritten
        // the mobile number.
        entry.markSaved(entry.values());
        choice.markSaved(choice.values());
      },
    });
  }

  private async load(): Promise<SupervisorForm> {
    const { userAccessId } = this.user;
    // Both are read at once, and if either fails, so does the load. The country comes as a list,
    // of which the first is used; an empty list leads to the lookup with an empty name below.
    const [[country], data] = await Promise.all([
      this.calendar.getCountryByUserAccessId({ userAccessId }),
      this.supervisors.getSupervisorData(),
    ]);
    const { supervisors, selectedIndex } = data;
    // Brought to '1' or '0', since the screen compares with '1'. What is empty or not a number
    // becomes '0'.
    const contactSupervisor = Number(data.contactSupervisor) ? '1' : '0';
    return {
      choice: new RecordDraft({ contactSupervisor, selectedIndex }, { ignoresReply: true }),
      entries: supervisors.map((supervisor) => new RecordDraft(supervisor)),
      country: countryNamed(country?.name ?? ''),
    };
  }

  /** Tells the user why when it gives false. The number becomes the one that its country writes. */
  private async passes(entry: SupervisorEntry, country: CountryDialCode): Promise<boolean> {
    const { mobile, textSupervisor } = entry.values();
    // What can be told from the fields alone comes first, so the number is looked up only when
    // nothing else is wrong.
    let problem = problemOf(entry.values());
    if (!problem) {
      try {
        // A landline passes as long as "Text" is off; with it on, the entry is refused. No result
        // at all means that the number is invalid.
        const line = await this.phones.verifyMobileNumber(mobile, country);
        if (!line) problem = 'Invalid Number';
        else if (!line.isMobile && textSupervisor === '1') problem = 'Mobile # required to text';
        // One that nobody typed stays as it is stored, or it would count as changed.
        else if (entry.changedFields().includes('mobile')) entry.change({ mobile: line.cleanNumber });
      } catch (error) {
        // The lookup itself failed, which says nothing about the number. Returning here keeps the
        // dialog below from opening as well.
        this.online.showFailure(toFailure(error), 'The number could not be checked. Please try again.');
        return false;
      }
    }
    if (problem) this.modals.openErrorModal(problem, 'supervisorErrorModal errorModalDialog');
    return !problem;
  }

  private async store(entry: SupervisorEntry, choice: SupervisorForm['choice']): Promise<SaveResult> {
    const { id, name } = entry.stored();
    // A stored entry already has the id that the choice needs, so neither save has to wait for the
    // other.
    if (id) {
      return together([
        entry.save((changes) => this.supervisors.save(id, changes, name)),
        this.saveChoice(choice, id),
      ]);
    }
    // Sends all values, as there is no stored entry that changes could refer to. If it fails, the
    // choice stays untouched, for there is no id to name.
    const created = await this.supervisors.liveOnly.create(entry.values());
    if (created.outcome === 'failed') return created;
    // Kept even if the rest fails, or the next "Save" would store the entry once more.
    entry.changeStored({ id: created.data.id });
    return this.saveChoice(choice, created.data.id);
  }

  /** Without a change too, since a first supervisor has to be named. */
  private saveChoice(choice: SupervisorForm['choice'], id: string): Promise<SaveResult> {
    const write = (changes: Partial<Choice>) => this.storeChoice(changes, id);
    // With no changes the draft is left out and `storeChoice` decides. For a first supervisor the
    // index may not have changed, yet no primary one is stored, so the id still has to be sent.
    return Object.keys(choice.changes()).length ? choice.save(write) : write({});
  }

  /** Both parts of the choice travel together, and a colleague may have changed the one that isn't changed here. */
  private async storeChoice(changes: Partial<Choice>, id: string): Promise<SaveResult> {
    const { userId } = this.user;
    // Asked right before writing, because what was loaded with the page may be out of date by now.
    const [now] = await this.timePrefs.getContactSupervisor({ userid: userId });
    // The default applies only when the switch wasn't changed; a change to '0' is kept, as it
    // isn't undefined.
    const { contactSupervisor = now.contactSupervisor, selectedIndex } = changes;
    // If another entry was picked, its `id` is used. Otherwise the stored primary one stays, and
    // `id` steps in only if there is none: with '7' stored and just the switch changed, '7' is
    // sent again.
    const primarySupervisorId = (selectedIndex === undefined && now.primarySupervisorId) || id;
    // The server already has both parts, so this counts as saved without a request.
    if (sameText(now.primarySupervisorId, primarySupervisorId) && now.contactSupervisor === contactSupervisor)
      return { outcome: 'saved', data: undefined };
    return this.timePrefs.saveContactSupervisor({
      userid: Number(userId),
      contactSupervisor: Number(contactSupervisor) ? 1 : 0,
      primarySupervisorId,
    });
  }
}
