import { inject, Injectable, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { MemberFrame } from '@/common/Frame/memberFrame';
import type { HeaderAction } from '@/common/Frame/headerContract';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { msg } from '@/common/Utils/msg';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { navFromProposalOptionsConst } from '@/wiring/storageKeys';
import { BidShell } from '../bidShell';
import { withDecimals } from './figures';

export type PriceView = 'worksheet' | 'decision';

/** Every half unit from 7.50 to 90.00. */
const wageChoices = Array.from({ length: 166 }, (_, at) => withDecimals(7.5 + at / 2, 2));

/** How long a calculation shows its bars, so that the user sees that the prices are new. */
export const calculatingTime = 2500;

/** Markup for the help beside a wage. */
export const wageHelp = 'Amount paid to employee by hour;<br/>not an hourly billing rate';

/** What the price screens of all trades share. Provided by the Price tab, whose children they are. */
@Injectable()
export class PriceTab {
  private readonly shell = inject(BidShell);
  private readonly frame = inject(MemberFrame);
  private readonly isJanitorial = this.shell.trade.key === 'janitorial';

  /** Areas show in square metres, and prices per area are per square metre. */
  readonly isMetric = inject(SignedInUser).record.unitType === 'metric';
  readonly areaLabel = this.isMetric ? 'M²' : 'Sq Ft';
  /** To which a user's own price per area is rounded, as a power of ten. */
  readonly decimalPlaces = this.isMetric ? 100 : 10;
  readonly wages = wageChoices;

  readonly views: { view: PriceView; label: string }[] = [
    { view: 'worksheet', label: 'Worksheet' },
    { view: 'decision', label: this.isJanitorial ? 'Reference' : 'Decision' },
  ];
  readonly view = signal<PriceView>('worksheet');
  readonly showViewBar = signal(true);
  /** Whether the lines offer a price of the user's own. */
  readonly showPriceWork = signal(false);
  /** The user came from the warning that the proposal has no price, whose place is then marked. */
  readonly navigateFromModal = signal(false);

  /** The latest read of what the price is worked out from. */
  readonly reading = signal<Promise<unknown> | undefined>(undefined);
  /** An input of the worksheet was changed since the last save. Each change counts anew after "Don't Save". */
  readonly worksheetChanged = signal(false, { equal: () => false });
  /** The inputs changed since the last calculation. */
  readonly changedFields = signal<ReadonlySet<string>>(new Set());

  constructor() {
    // A janitorial worksheet knows its changes by itself.
    if (!this.isJanitorial) inject(CheckChangesService).follow(this.worksheetChanged);
    const storage = inject(LocalStorageService);
    // Set by the Proposal tab before it leaves for a page of the web site, which leads back here.
    const fromOptions = storage.takeOnce(navFromProposalOptionsConst) != null;
    const fromWarning = !!inject(UIRouterGlobals).params['navigateFromModal'] && !this.isJanitorial;
    this.navigateFromModal.set(fromWarning);
    if (fromOptions !== fromWarning) this.view.set('decision');
  }

  /** Call it with each read of what the price is worked out from, also the one after a sync. */
  follow<T>(reading: Promise<T>): Promise<T> {
    this.reading.set(reading);
    return reading;
  }

  /** The header of a price screen. */
  setMenu(save: HeaderAction): void {
    const { primaryBuilding, name } = this.shell.bid();
    this.frame.fill({
      menuSettings: { display: true },
      tabSettings: { hideTabs: false },
      navigationDisplay: { displayBack: true, innerText: '', class: 'leftText', click: this.shell.goBack },
      headerContent: { template: msg`${primaryBuilding || name}`, class: 'basicTitle' },
      menuOption: { class: 'rightText', innerText: 'Save', click: save },
    });
  }

  /** Notes a change of a worksheet input, which is marked until the next calculation. */
  highlight(field: string): void {
    this.changedFields.update((fields) => new Set(fields).add(field));
    this.worksheetChanged.set(true);
  }

  removeHighlight(onSave = false): void {
    this.changedFields.set(new Set());
    if (onSave) this.navigateFromModal.set(false);
  }
}
