/*
 * Loads the options of the open bid's proposal and carries each change to the web site. Calls to
 * the options page first activate the bid, since the site answers for whichever bid its session
 * holds. Names and orders go through the section service instead, which gets the trade's key and
 * the ids or table. The loaded value is the one copy of the state: renames and page numbers change
 * it as part of a save or after it, while a new order is shown before its save.
 */
import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { NavigateService } from '@/common/Navigation/navigateService';
import { sitePathOf } from '@/common/Navigation/sitePathOf';
import { SitePages } from '@/common/Requests/sitePages';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { BidPages } from '@/domain/Bids/Opening/bidPages';
import { ProposalSectionService } from '@/domain/Bids/Proposals/proposalSectionService';
import { siteroot } from '@/wiring/settings';
import { BidShell } from '../bidShell';
import {
  headingOf,
  optionsForm,
  readOptions,
  type CustomSectionEntry,
  type OptionsChoice,
  type ProposalOptionsData,
  type ProposalSectionEntry,
} from './optionsData';

const failureText = 'failed';

/** The sections of the open bid's proposal, which the web site finds by its session. Every change is saved at once. */
@Injectable()
export class ProposalOptionsStore {
  private readonly shell = inject(BidShell);
  private readonly bidPages = inject(BidPages);
  private readonly pages = inject(SitePages);
  private readonly sections = inject(ProposalSectionService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly navigate = inject(NavigateService);

  /**
   * Field initialisers run from top to bottom, so this and the folder must stay below the shell.
   */
  private readonly trade = this.shell.trade;
  private readonly folder = this.trade.proposal.folder;
  readonly load = new PageLoad(() => this.ask());

  /** Between the list and its order. "Done" may lead back to the combined bid's options instead. */
  async changeOptions(isOrdering: boolean): Promise<void> {
    // A path comes out only if the answer named a page to return to; otherwise "Done" just ends
    // the ordering here.
    const back = sitePathOf(this.load.value()?.fromCB ?? null, siteroot);
    if (isOrdering && back) {
      this.navigate.goToSitePage(back);
      return;
    }
    // Sends "N" to end the ordering and "Y" to begin it. The answer replaces the whole value, so
    // the mode and the lists change together.
    await this.whileCovered(async () =>
      this.load.value.set(await this.ask({ order: isOrdering ? 'N' : 'Y' })),
    );
  }

  /**
   * Two ids are at work: section_id tells the server which section is meant, while the entry's own
   * id finds the row to change in the loaded list. The proposal's id comes from whichever of the
   * two fields the entry has.
   */
  showSectionNameChange(entry: ProposalSectionEntry): Promise<void> {
    const { section_id, user_proposal_id, report_proposal_id = '' } = entry;
    return this.rename(entry.section_name, (name) => ({
      write: () =>
        this.sections.saveSectionName(
          this.sections.getSectionNameDataByModule(
            this.trade.key,
            user_proposal_id ?? report_proposal_id,
            section_id,
            name,
          ),
        ),
      change: ({ sections }) => ({ sections: withChange(sections, entry.id, { section_name: name }) }),
    }));
  }

  /**
   * The dialog starts with the heading on show, which may be the general one. Only this proposal's
   * own heading is then changed, so section_heading keeps its text, and headingOf prefers the new
   * one.
   */
  showCustomNameChange(entry: CustomSectionEntry): Promise<void> {
    const { user_proposals_id, custom_id } = entry;
    return this.rename(headingOf(entry), (name) => ({
      write: () =>
        this.sections.saveSectionHeading(
          this.sections.getSectionHeadingDataByModule(this.trade.key, user_proposals_id, custom_id, name),
        ),
      change: ({ customSections }) => ({
        customSections: withChange(customSections, entry.id, { custom_section_heading: name }),
      }),
    }));
  }

  /**
   * Numbers the sections afresh from 1 by their place in the list. If the entries with orders 1,
   * 2, 3 arrive as 3, 1, 2, they leave as 1, 2, 3 in that new sequence, so gaps and duplicates
   * can't survive a move.
   */
  sectionMoved(inNewOrder: readonly ProposalSectionEntry[]): Promise<void> {
    const sections = inNewOrder.map((entry, at) => ({ ...entry, section_order: at + 1 }));
    return this.saveOrder({ sections }, this.trade.record.sectionsTable, sections);
  }

  /**
   * Works like sectionMoved, but these entries keep their place in printorder and are saved to the
   * trade's table of headings.
   */
  customMoved(inNewOrder: readonly CustomSectionEntry[]): Promise<void> {
    const customSections = inNewOrder.map((entry, at) => ({ ...entry, printorder: at + 1 }));
    return this.saveOrder({ customSections }, this.trade.proposal.headingsTable, customSections);
  }

  /**
   * The site knows the section by section_id; the entry's id would name something else.
   */
  switchSection({ section_id }: ProposalSectionEntry): Promise<void> {
    return this.openSection({ section: section_id });
  }

  switchSection_custom({ custom_id }: CustomSectionEntry): Promise<void> {
    return this.openSection({ customSection: custom_id });
  }

  /** Tells the web site which section to show, and goes there. */
  private openSection(choice: OptionsChoice): Promise<void> {
    return this.whileCovered(async () => {
      // Must succeed before the page is opened, because the page shows what this form has chosen.
      // If it fails, the navigation is skipped and the user stays here with the error.
      await this.submit(choice);
      this.navigate.goToSitePage(`${this.folder}?task=proposalOptions`);
    });
  }

  togglePageNum(): Promise<void> {
    // Worked out before the cover and the request, so the value that is sent and the one that is
    // stored afterwards are the same.
    const pageNumbers = this.load.value()?.record.user_proposals__cb_pagenumbers === 'N' ? 'Y' : 'N';
    return this.whileCovered(async () => {
      await this.submit({ pageNumbers });
      // Reached only after the form has been accepted, so a failure leaves the old setting. The
      // record is spread because update merges just the top level, and its id would otherwise be
      // lost.
      this.update(({ record }) => ({ record: { ...record, user_proposals__cb_pagenumbers: pageNumbers } }));
    });
  }

  /**
   * Without a body it only reads; with an order it also switches the mode. Either way the answer
   * is the full set of options, and an answer without its lists throws.
   */
  private async ask(body?: { order: 'Y' | 'N' }): Promise<ProposalOptionsData> {
    await this.activate();
    return readOptions(await this.pages.postJson(`${this.folder}getOptionsFromAngular.php`, body));
  }

  /**
   * Needs a loaded value, since the form repeats the record's id and page number setting. The
   * scroll position goes along in whole pixels, so 120.4 is sent as "120".
   */
  private async submit(choice: OptionsChoice): Promise<void> {
    await this.activate();
    const form = optionsForm(this.load.value()!, choice, Math.round(window.scrollY));
    await this.pages.postForm(`${this.folder}?task=proposalOptions`, form);
  }

  /** Before each call: the site may work on another bid meanwhile, whose sections would be changed here. */
  private async activate(): Promise<void> {
    // The error stops the caller before its request. It ends as a failed load when the page is
    // being read, and in the catch of whileCovered when something is being changed.
    if (!(await this.bidPages.activate({ trade: this.trade, id: this.shell.bid().id })))
      throw new Error('The web site has not opened the bid');
  }

  /**
   * Errors of the work end here, so callers get a promise that resolves after a failure too and
   * must look at the loaded value to learn the outcome. The error dialog is left out when the
   * online check says no.
   */
  private whileCovered(work: () => Promise<void>): Promise<void> {
    return this.saving.leaveAfter(
      () =>
        work().catch(() => {
          if (this.online.onlineOrNotice()) this.modals.openErrorModal(failureText);
        }),
      () => undefined,
    );
  }

  private async rename(
    oldName: string,
    stepsFor: (name: string) => {
      write: () => ReturnType<ProposalSectionService['saveSectionName']>;
      change: (now: ProposalOptionsData) => Partial<ProposalOptionsData>;
    },
  ): Promise<void> {
    const dialog = this.modals.openEditItemNameModal({ name: oldName, maxLength: 255 });
    // Closing the dialog without a choice rejects its result, which here counts as no name.
    const name = await dialog.result.catch(() => undefined);
    // An empty name is dropped like an unchanged one, so neither sends a request.
    if (!name || name === oldName) return;
    const { write, change } = stepsFor(name);
    // The change is a function of the value at the time of the update, so whatever was altered
    // while the dialog was open is kept.
    await this.saving.run({ write, update: () => this.update(change), leave: () => undefined, failureText });
  }

  /** The entries keep their new places whether or not the save succeeds. */
  private saveOrder(
    change: Partial<ProposalOptionsData>,
    table: string,
    entries: readonly (ProposalSectionEntry | CustomSectionEntry)[],
  ): Promise<void> {
    // Comes before the save so that the rows don't jump back while it runs.
    this.update(() => change);
    return this.saving.run({
      write: () =>
        this.sections.saveSectionOrder(
          this.sections.getSectionOrderDataByModule(this.trade.key, table, entries),
        ),
      leave: () => undefined,
      failureText,
    });
  }

  /**
   * Does nothing while no value is loaded. The merge is shallow: a change that names a list or the
   * record replaces it whole.
   */
  private update(change: (now: ProposalOptionsData) => Partial<ProposalOptionsData>): void {
    this.load.value.update((now) => now && { ...now, ...change(now) });
  }
}

/**
 * Returns a new list in which only the matching entry is a new object. An id that isn't found
 * changes nothing.
 */
const withChange = <Entry extends { id: number }>(entries: Entry[], id: number, change: Partial<Entry>) =>
  entries.map((entry) => (entry.id === id ? { ...entry, ...change } : entry));
