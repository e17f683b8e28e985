import type { WallClockDate } from '@/common/Time/wallClock';
import type { IconName } from '@/common/Widgets/icon/icons';
import type { StateName } from '@/wiring/stateName';

/** What a tap on a header part runs. A second tap is ignored until the promise has settled. */
export type HeaderAction = (argument?: unknown) => unknown;

/** Left part of the header. */
export interface NavigationDisplay {
  /** The drawer's entry that counts as selected. */
  selectedTab?: string;
  /** Show the drawer button: a top-level screen. */
  displayNav: boolean;
  /** Show the back arrow. */
  displayBack: boolean;
  innerText: string;
  icon?: IconName;
  /** "noWayBack" for an action that Android's back control must not run. */
  class: string;
  width?: number;
  /** Replaces the drawer or the step back. */
  click?: HeaderAction;
  /** `click` loses no unsaved change, so it isn't asked about. */
  keepsChanges?: boolean;
  /** The state that back goes to, in place of the last screen. */
  goBackState?: StateName;
  backParams?: Record<string, unknown>;
  /** Keep the screen's own text and icon on a back button. */
  overwriteArrow?: boolean;
}

/** Centre of the header. */
export interface HeaderContent {
  type: 'text' | 'input' | 'options';
  /** Title, shown as markup: build it with `msg` when it holds data. */
  template: string;
  class: string;
  click?: HeaderAction;
  selected?: 0 | 1;
  showCrossUserDropdown: boolean;
  showDatepicker: boolean;
  date?: WallClockDate;
  /** Pattern in the letters of the user's date preference, such as "MMMM". */
  dateFormat: string;
  timezonePref: string;
  showAreaFormPicker: boolean;
  showAdd: boolean;
}

/** A button on the right of the header. */
export interface MenuOption {
  innerText: string;
  /** "wayBack" for an action that Android's back control runs, on a screen without a button for back. */
  class: string;
  width?: number;
  click?: HeaderAction;
  disabled?: boolean;
  /** Go back once the action has succeeded. */
  goBack?: boolean;
  showSaveMenu?: boolean;
}

export interface MenuSettings {
  display: boolean;
  invertColors: boolean;
  customHeight?: number;
  width?: string;
}

export interface TabSettings {
  hideTabs: boolean;
  disableTabs: boolean;
  tabCutOff: boolean;
}

/** Everything that a signed-in screen may say about the frame around it. */
export interface HeaderContract {
  navigationDisplay: NavigationDisplay;
  headerContent: HeaderContent;
  menuOption: MenuOption;
  secondaryMenuOption: MenuOption;
  menuSettings: MenuSettings;
  tabSettings: TabSettings;
  /** False hides the bottom bar where it would otherwise show. */
  bottomMenuSettings: { showMenu: boolean };
}

/** How the frame looks until a screen says otherwise. */
export function emptyHeader(): HeaderContract {
  return {
    navigationDisplay: { displayNav: false, displayBack: false, innerText: '', class: 'leftText' },
    headerContent: {
      type: 'text',
      template: '',
      class: 'basicTitle',
      showCrossUserDropdown: false,
      showDatepicker: false,
      dateFormat: 'MMMM',
      timezonePref: '',
      showAreaFormPicker: false,
      showAdd: false,
    },
    menuOption: { innerText: '', class: 'rightText' },
    secondaryMenuOption: { innerText: '', class: '' },
    menuSettings: { display: true, invertColors: false },
    tabSettings: { hideTabs: false, disableTabs: false, tabCutOff: false },
    bottomMenuSettings: { showMenu: true },
  };
}
