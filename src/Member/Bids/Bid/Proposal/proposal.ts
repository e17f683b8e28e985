/*
 * Runs the janitorial Proposal tab: it ticks sections, opens the picture viewers, and leads to the
 * pages where a ticket or inspection template is made. The choices live in
 * JanitorialProposalStore, which is also provided as ProposalStore, so code that asks for either
 * gets the same instance. Before a viewer opens, the tab keeps its place, and the parameters for
 * the way back tell the store which part to open again. The viewer of the service highlights saves
 * through a function that it is handed from here.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { highlightImage, serviceHighlights } from '@/domain/Bids/Proposals/highlights';
import { ChoiceBox } from '@/domain/Bids/Proposals/screens/choiceBox';
import { HighlightChoices } from '@/domain/Bids/Proposals/screens/highlightChoices';
import { ProposalExit } from '@/domain/Bids/Proposals/screens/proposalExit';
import { SampleCheck, type SampleKind } from '@/domain/Bids/Proposals/screens/sampleCheck';
import { SampleTemplates } from '@/domain/Bids/Proposals/screens/sampleTemplates';
import { siteroot } from '@/wiring/settings';
import { BidShell } from '../bidShell';
import { JanitorialProposalStore } from './janitorialProposalStore';
import { ProposalFrame } from './proposalFrame';
import { ProposalStore } from './proposalStore';
import { ProposalTab } from './proposalTab';
import { SystemPictures } from './systemPictures';

/** The Proposal tab of a janitorial bid. */
@Component({
  selector: 'sv-proposal',
  templateUrl: './proposal.html',
  styleUrl: './proposal2.scss',
  imports: [ChoiceBox, HighlightChoices, ProposalFrame],
  providers: [
    ProposalTab,
    SampleCheck,
    SampleTemplates,
    SystemPictures,
    JanitorialProposalStore,
    { provide: ProposalStore, useExisting: JanitorialProposalStore },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProposalController {
  protected readonly tab = inject(ProposalTab);
  protected readonly store = inject(JanitorialProposalStore);
  protected readonly samples = inject(SampleCheck);
  protected readonly pictures = inject(SystemPictures).sources;
  /**
   * Read once, when the screen is made, for the parameters of the template pages.
   */
  private readonly bidId = inject(BidShell).bid().id;
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);
  private readonly exit = inject(ProposalExit);

  /**
   * The keys are field names of the proposal data, and the constant type lets tick accept no
   * others.
   */
  protected readonly sections = [
    { key: 'proposal', label: 'Proposal' },
    { key: 'job', label: 'Job Specifications' },
    { key: 'measurement', label: 'Measurement Summary' },
    { key: 'area', label: 'Area Hours Summary' },
  ] as const;

  protected tick(key: (typeof this.sections)[number]['key'], checked: boolean): void {
    this.store.change({ [key]: checked });
  }

  /**
   * Shows the system pictures, beginning with the one at the index. The place has to be kept
   * before the navigation, which takes this screen away.
   */
  protected viewImage(index: number): void {
    this.tab.keepPlace();
    const imageList = this.pictures().map((src) => ({ src, showHeader: false }));
    void this.history.goToNoHistory('member.view', {
      imageList,
      index,
      goBack: 'member.bids.bid.proposal',
      backParams: { openSystem: 1 },
    });
  }

  /**
   * Lets the user choose between the two versions of each service highlight.
   */
  protected viewSelectImage(index: number): void {
    this.tab.keepPlace();
    // Both lists keep the order of serviceHighlights, and so does the default list. The viewer's
    // answer is matched by position, so a list in another order would set the wrong highlight.
    const versions = (version: '' | '_Alternative') =>
      serviceHighlights.map(({ file }) => ({
        src: siteroot + highlightImage(file, version),
        showHeader: true,
      }));
    // A snapshot for the default list, in which a highlight without a stored choice counts as 0,
    // the first version.
    const data = this.store.data();
    void this.history.goToNoHistory('member.viewSelect', {
      imageList: versions(''),
      imageListAlt: versions('_Alternative'),
      index,
      defaultList: serviceHighlights.map(({ key }) => ({ selected: data[key]?.isAlt ?? 0 })),
      // An arrow function, so that it still reaches this object and its store when the viewer
      // calls it.
      saveFunction: (list: { selected: 0 | 1 }[]) => this.saveAltHighlights(list),
      goBack: 'member.bids.bid.proposal',
      backParams: { openService: 1 },
    });
  }

  /**
   * Hands over the save and the navigation as functions, so ScreenSave decides when they run. The
   * bid's id goes along to the template page.
   */
  protected sampleSelect(kind: SampleKind): Promise<void> {
    return this.saving.run({
      write: () => this.store.save(),
      failureText: 'The proposal could not be saved. Please try again.',
      mayLeave: this.exit.mayLeave,
      leave: () =>
        this.history.goToNoHistory(
          kind === 'ticket' ? 'member.tickets.templateCreate' : 'member.inspections.templateCreate',
          { module: 'Janitorial', page: 'proposalReports', bidId: this.bidId },
        ),
    });
  }

  /** Called by the viewer, after this screen is gone. */
  private async saveAltHighlights(list: { selected: 0 | 1 }[]): Promise<void> {
    // The state before the change, which the catch below needs to put the old versions back.
    const data = this.store.data();
    // Spreads the old highlight first, so its tick is kept and only the version changes. A
    // selected of 1 at position 2 sets isAlt to 1 on the third highlight.
    const changed = serviceHighlights.map(({ key }, at) => [key, { ...data[key], isAlt: list[at].selected }]);
    this.store.change(Object.fromEntries(changed));
    try {
      const result = await this.store.save();
      // A queued write counts as done, since it waits to be sent. Other outcomes are checked, so
      // that a failed one ends in the catch.
      if (result.outcome !== 'queued') dataOrThrow(result);
    } catch (error) {
      // The viewer may be left by "Cancel" then.
      this.store.change(Object.fromEntries(serviceHighlights.map(({ key }) => [key, data[key]])));
      // Passed on after the old versions are back, so that the viewer learns that nothing was
      // saved.
      throw error;
    }
  }
}
