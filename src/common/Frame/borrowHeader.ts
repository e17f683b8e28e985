import { DestroyRef, inject } from '@angular/core';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { emptyHeader, type HeaderAction } from './headerContract';
import { MemberFrame } from './memberFrame';

interface EditorHeader {
  /** Markup. */
  title: string;
  cancel: HeaderAction;
  save: HeaderAction;
  saveText?: string;
  isSaveDisabled?: boolean;
}

/**
 * For an editor that takes the place of its screen's content. The result shows "Cancel", a title and "Save", and
 * hides the tabs; the screen has its header back when the editor is destroyed. Needs an injection context.
 */
export function borrowHeader(): (header: EditorHeader) => void {
  const frame = inject(MemberFrame);
  const changes = inject(CheckChangesService);
  const hostHeader = {
    navigationDisplay: frame.navigationDisplay(),
    headerContent: frame.headerContent(),
    menuOption: frame.menuOption(),
    tabSettings: frame.tabSettings(),
  };
  const screen = frame.screenNumber();
  // They are still on show after "Cancel".
  const keepsChanges = changes.getCheckChanges();

  // Replaces the parts whole: `fill` would keep the other header's actions.
  const show = (header: typeof hostHeader) => {
    frame.navigationDisplay.set(header.navigationDisplay);
    frame.headerContent.set(header.headerContent);
    frame.menuOption.set(header.menuOption);
    frame.tabSettings.set(header.tabSettings);
  };

  let shownCancel: HeaderAction | undefined;
  inject(DestroyRef).onDestroy(() => {
    changes.endEditor();
    // Otherwise the header is already the next screen's, or the host has filled it anew.
    if (frame.screenNumber() === screen && frame.navigationDisplay().click === shownCancel) show(hostHeader);
  });

  return ({ title, cancel, save, saveText = 'Save', isSaveDisabled }) => {
    const { navigationDisplay, headerContent, menuOption, tabSettings } = emptyHeader();
    shownCancel = cancel;
    show({
      navigationDisplay: { ...navigationDisplay, innerText: 'Cancel', click: cancel, keepsChanges },
      headerContent: { ...headerContent, template: title },
      menuOption: { ...menuOption, innerText: saveText, disabled: isSaveDisabled, click: save },
      tabSettings: { ...tabSettings, hideTabs: true },
    });
  };
}
