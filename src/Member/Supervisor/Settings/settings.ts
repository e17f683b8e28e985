/*
 * Connects the supervisor editor to the frame around it: the header, the "Save" in the menu, the
 * question about unsaved changes and the tabs. The data and the saving are in `SupervisorEditor`,
 * which is provided here and so lives as long as this screen.
 */
import { ChangeDetectionStrategy, Component, effect, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatRadioButton } from '@angular/material/radio';
import { MatSlideToggle } from '@angular/material/slide-toggle';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { SupervisorTabs } from '../supervisorTabs';
import { EntryFields } from './entryFields';
import { SupervisorEditor } from './supervisorEditor';

/** Whom the staff may call or text, and whether they may. */
@Component({
  selector: 'sv-supervisor',
  templateUrl: './settings.html',
  styleUrl: './settings.scss',
  imports: [EntryFields, MatButton, MatRadioButton, MatSlideToggle, PageState],
  providers: [SupervisorEditor],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupervisorController {
  protected readonly editor = inject(SupervisorEditor);
  private readonly tabs = inject(SupervisorTabs);
  protected readonly maySave = this.tabs.maySet;

  constructor() {
    const frame = inject(MemberFrame);
    this.tabs.fillHeader();
    // Without the right to set supervisors, the menu gets no "Save".
    if (this.maySave) frame.fill({ menuOption: { innerText: 'Save', click: () => this.editor.save() } });
    inject(CheckChangesService).follow(() => this.editor.isChanged());
    effect(() => {
      // Goes by the stored choice, so flipping the switch has no effect on the tabs until it is
      // saved. While the page loads there is no value, which counts as not offered and keeps the
      // tabs disabled.
      const isOffered = this.editor.page.value()?.choice.stored().contactSupervisor === '1';
      this.tabs.offersTest.set(isOffered);
      frame.fill({ tabSettings: { disableTabs: !isOffered } });
    });
  }
}
