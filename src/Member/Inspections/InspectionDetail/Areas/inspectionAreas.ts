/*
 * Lists the areas of an inspection with the number of ratings and the score of each, and opens the
 * one chosen. Areas and status come from the shared `InspectionScreenState`, and what is shown is
 * computed from them, so it follows their changes. Choosing an area stores it in that state and
 * then leads to its list of inspects, or creates the first one and leads to the form.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { percentage } from '@/common/Filters/percentage';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { ProgressLine } from '@/common/Widgets/progressLine/progressLine';
import { isDeficientInspect, type ShownArea } from '@/domain/Inspections/rating';
import { calculateAreaScore } from '@/domain/Inspections/scores';
import { fillInspectionHeader } from '../fillInspectionHeader';
import { InspectionRating } from '../inspectionRating';
import { InspectionSelection } from '../inspectionSelection';
import { InspectionScreenState } from '../inspectionScreenState';
import { RatedRow } from '../ratedRow/ratedRow';

/** The Areas tab: where to rate, and how each area has done. */
@Component({
  selector: 'sv-inspection-areas',
  templateUrl: './inspectionAreas.html',
  styleUrl: './inspectionAreas.scss',
  imports: [PageState, ProgressLine, RatedRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionAreasController {
  private readonly state = inject(InspectionScreenState);
  private readonly selection = inject(InspectionSelection);
  private readonly rating = inject(InspectionRating);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);

  protected readonly load = this.state.areas;
  protected readonly status = computed(() => this.state.inspection().inspectionStatus);
  protected readonly areas = computed(() => areasToShow(this.load.value() ?? [], this.status()));
  /**
   * Counts areas with at least one inspect, not the inspects themselves.
   */
  protected readonly inspected = computed(
    () => this.areas().filter(({ inspects }) => inspects.length).length,
  );

  constructor() {
    // The header gets a function, so it can follow the score. While the score gives no text, there
    // is no option at all.
    const score = computed(() => percentage(this.state.inspection().score));
    fillInspectionHeader({ option: () => (score() ? { innerText: score() } : undefined) });
  }

  /**
   * An area with 3 inspects shows "3" and its score with a bar between them, or just "3" if there
   * is no score text. One that wasn't rated shows nothing.
   */
  protected figureOf({ inspects }: ShownArea): string {
    if (!inspects.length) return '';
    return [inspects.length, percentage(calculateAreaScore({ inspects }))].filter(Boolean).join(' | ');
  }

  /**
   * Held back until the inspection is completed, even if a rating is already deficient.
   */
  protected isDeficient({ inspects }: ShownArea): boolean {
    return this.status() === 'Completed' && inspects.some(isDeficientInspect);
  }

  /**
   * Asks for drafts just while the inspection is open, and one inspect with a draft is enough.
   */
  protected isUnsaved({ inspects }: ShownArea): boolean {
    return this.status() === 'Open' && inspects.some((inspect) => this.selection.draftOf(inspect));
  }

  protected async goToInspects(area: ShownArea): Promise<void> {
    // Set before either way out, since both lead away from this tab. It replaces the earlier
    // selection as a whole, so nothing of another area is left in it.
    this.state.selected.set({ areaId: area.id });
    // A completed inspection goes to the list even for an area without inspects, so no new one is
    // started in it.
    if (area.inspects.length || this.status() === 'Completed') {
      await this.history.go('member.inspections.detail.inspectList');
      return;
    }
    // The form opens after the inspect has been created. If that fails, the user stays on this tab
    // with the message.
    await this.saving.run({
      write: () => this.rating.create(area),
      leave: () => this.history.go('member.inspections.detail.inspectForm'),
      busyText: 'Starting',
      failureText: 'The inspect could not be started. Please try again.',
    });
  }
}

/** A completed inspection shows what was rated, or everything if nothing was. */
function areasToShow(areas: readonly ShownArea[], status: string): readonly ShownArea[] {
  // With 2 of 5 areas rated, a completed inspection shows those 2 and an open one all 5. A
  // completed one with none rated also shows all 5, not an empty tab.
  const rated = areas.filter(({ inspects }) => inspects.length);
  return status === 'Completed' && rated.length ? rated : areas;
}
