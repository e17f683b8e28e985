import { computed, signal, type Signal } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import type { ChecklistTaskRow } from '@/domain/Checklists/checklist';
import type { TicksByTask } from './rememberedTicks';

type Task = Pick<ChecklistTaskRow, 'id' | 'checklistTaskId'>;

export interface Tick {
  id: string;
  isTicked: boolean;
}

/** The ticks of one area as they are on screen. What differs from the saved ones is unsaved. */
export class AreaTicks {
  private readonly chosen = signal<Readonly<Record<string, boolean>>>({});
  /** The ids of ticks that the server may have taken, so that taking them back is a change too. */
  private readonly unclear = signal<readonly string[]>([]);

  private readonly unsaved = computed(() =>
    this.tasks().filter(
      (task) => this.isTicked(task) !== this.saved().has(task.id) || this.unclear().includes(task.id),
    ),
  );
  readonly changed = computed((): Tick[] =>
    this.unsaved().map((task) => ({ id: task.id, isTicked: this.isTicked(task) })),
  );
  readonly count = computed(() => this.tasks().filter((task) => this.isTicked(task)).length);

  /** `remembered` are those of an earlier visit that weren't saved. */
  constructor(
    private readonly tasks: Signal<readonly Task[]>,
    private readonly saved: Signal<ReadonlySet<string>>,
    private readonly remembered: TicksByTask,
  ) {}

  isTicked({ id, checklistTaskId }: Task): boolean {
    return this.chosen()[id] ?? this.remembered[checklistTaskId ?? ''] ?? this.saved().has(id);
  }

  toggleTask(task: Task): void {
    const isTicked = !this.isTicked(task);
    this.chosen.update((chosen) => ({ ...chosen, [task.id]: isTicked }));
  }

  /** How the save of each of these has ended. */
  noteSaves(ticks: readonly Tick[], results: readonly SaveResult[]): void {
    const isUnclear = (result: SaveResult) => result.outcome === 'failed' && result.failure.isUnclear;
    const ended = ticks.filter((_, at) => results[at].outcome !== 'failed').map(({ id }) => id);
    const noted = ticks.filter((_, at) => isUnclear(results[at])).map(({ id }) => id);
    this.unclear.update((ids) => [...new Set([...ids, ...noted])].filter((id) => !ended.includes(id)));
  }

  /** Only the unsaved ones: the others may be changed elsewhere until they are taken up again. */
  byTask(): TicksByTask {
    return Object.fromEntries(this.unsaved().map((task) => [task.checklistTaskId, this.isTicked(task)]));
  }
}
