import type { HeaderAction } from '@/common/Frame/headerContract';
import { msg } from '@/common/Utils/msg';

// For `MemberFrame.fill`. Each names every field that another sets, so that a screen can switch between them.

const tabSettings = { hideTabs: true };
const titled = (title: string) => ({ template: msg`${title}`, showAreaFormPicker: false });

/** The back arrow and a title. Without `back` the arrow goes to the last screen. */
export const listHeader = (title: string, back?: HeaderAction) => ({
  navigationDisplay: { displayBack: true, innerText: '', class: 'leftButton', click: back },
  headerContent: titled(title),
  menuOption: { innerText: '', class: 'rightButton', click: undefined },
  tabSettings,
});

interface EditActions {
  cancel: HeaderAction;
  save: HeaderAction;
  saveText?: string;
}

/** "Cancel", a title and "Save". */
export const editHeader = (title: string, { cancel, save, saveText = 'Save' }: EditActions) => ({
  navigationDisplay: { displayBack: false, innerText: 'Cancel', class: 'leftButton', click: cancel },
  headerContent: titled(title),
  menuOption: { innerText: saveText, class: 'rightButton', click: save },
  tabSettings,
});
