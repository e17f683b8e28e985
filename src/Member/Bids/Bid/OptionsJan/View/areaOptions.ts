import { computed, effect, inject, Injectable, linkedSignal, signal, untracked } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { filter, firstValueFrom } from 'rxjs';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { PageLoad, type LoadState } from '@/common/Widgets/pageState/pageLoad';
import type { ItemTask } from '@/domain/Bids/Records/bidWork';
import { afterSync } from '../../Measuring/afterSync';
import { listHeader } from '../../Measuring/viewHeaders';
import { injectOpenArea } from '../openArea';
import { effectiveFrequency } from '../taskRules';
import { AreaOptionsReader, type AreaData } from './areaOptionsReader';

type Lists = Pick<AreaData, 'tasks' | 'layoutTasks' | 'items'>;

/** What the tabs of one area's options share. It lives as long as the user stays on any of them. */
@Injectable()
export class AreaOptions {
  private readonly reader = inject(AreaOptionsReader);
  private readonly frame = inject(MemberFrame);
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);

  readonly area = injectOpenArea();
  readonly load = new PageLoad(() => this.read());
  /** Empty for an area without measurements. */
  readonly state = computed((): LoadState => {
    const state = this.load.state();
    return state === 'filled' && !this.load.value()?.hasMeasurements ? 'empty' : state;
  });
  readonly data = computed(() => (this.state() === 'filled' ? this.load.value() : undefined));
  /** An editor hides the tabs. Off at the start of each tab. */
  readonly isEditing = linkedSignal({ source: this.frame.screenNumber, computation: () => false });
  private readonly isBusy = toObservable(this.load.busy);
  /** About the writes in the queue that the lists can't show. */
  readonly notice = signal('');

  constructor() {
    const isOutdated = signal(false);
    afterSync(() => isOutdated.set(!!this.notice()));
    // A reload that fails would take an open editor away.
    effect(() => {
      if (!isOutdated() || this.isEditing()) return;
      isOutdated.set(false);
      untracked(() => void this.load.reload());
    });
  }

  async updateNotice(): Promise<void> {
    this.notice.set(await this.reader.readNotice());
  }

  setMenu(): void {
    this.frame.fill(listHeader(this.area.title));
  }

  getFrequencyItem(task: ItemTask) {
    return effectiveFrequency(task, this.load.value()?.frequencies ?? []);
  }

  getFrequency(task: ItemTask): string {
    return this.getFrequencyItem(task)?.frequencydesc ?? '';
  }

  addTasks(): void {
    const screen = this.area.kind === 'stairwells' ? 'areasAddCustomTask' : 'areasAddTask';
    void this.history.go(`member.bids.bid.${screen}`, { areaInfo: this.area.areaInfo });
  }

  addItems(): void {
    void this.history.go('member.bids.bid.areasAddItem', { areaInfo: this.area.areaInfo });
  }

  update(fields: Partial<AreaData>): void {
    this.load.value.update((data) => data && { ...data, ...fields });
  }

  rowOf<List extends keyof Lists>(list: List, id: string): Lists[List][number] | undefined {
    return this.rowsIn(list).find((row) => row.id === id);
  }

  changeRow<List extends keyof Lists>(list: List, id: string, fields: Partial<Lists[List][number]>): void {
    this.update({ [list]: this.rowsIn(list).map((row) => (row.id === id ? { ...row, ...fields } : row)) });
  }

  removeRow(list: keyof Lists, id: string): void {
    this.update({ [list]: this.rowsIn(list).filter((row) => row.id !== id) });
  }

  /** An editor that opened on a row without its details would save the standard wording over the area's own. */
  async whenComplete(open: () => void): Promise<void> {
    if (this.load.busy()) {
      const loaded = firstValueFrom(this.isBusy.pipe(filter((busy) => !busy)), { defaultValue: false });
      await this.saving.leaveAfter(() => loaded.then(() => !!this.data()), open);
    } else open();
  }

  /** Shows the lists at once, and again with the tasks' own wordings and the items' tasks. */
  private async read(): Promise<AreaData> {
    const [data] = await Promise.all([this.reader.read(), this.updateNotice()]);
    this.load.value.set(data);
    const [tasks, items] = await Promise.all([
      Promise.all(data.tasks.map((task) => this.reader.withOwnText(task))),
      Promise.all(data.items.map((item) => this.reader.withTasks(item))),
    ]);
    // The Other tab may have saved something meanwhile.
    return { ...(this.load.value() ?? data), tasks, items };
  }

  private rowsIn<List extends keyof Lists>(list: List): Lists[List][number][] {
    return this.load.value()?.[list] ?? [];
  }
}
