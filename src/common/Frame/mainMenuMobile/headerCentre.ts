/*
 * Links the header's centre to the frame: input is written to the frame's signals, and the screen
 * learns of it through its own action or an event.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import { CheckChanges } from '@/common/Widgets/checkChanges/checkChanges';
import { MemberFrame } from '../memberFrame';
import { CrossUserSelect } from './crossUserSelect';
import { headerAction } from './headerAction';
import { HeaderDate } from './headerDate';
import { PreviewMode } from './previewMode';

/** The middle of the header: the screen's title, or one of the few controls that may stand in its place. */
@Component({
  selector: 'sv-header-centre',
  templateUrl: './headerCentre.html',
  styleUrl: './headerCentre.scss',
  imports: [CheckChanges, CrossUserSelect, HeaderDate],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HeaderCentre {
  protected readonly frame = inject(MemberFrame);
  protected readonly preview = inject(PreviewMode);
  private readonly events = inject(AppEvents);

  /**
   * Narrowed to click, so that filling other fields, such as selected, doesn't replace an action
   * that is still running.
   */
  protected readonly action = headerAction(computed(() => this.frame.headerContent().click));
  protected readonly options = [0, 1] as const;

  protected type(event: Event): void {
    this.frame.headerContentModel.set((event.target as HTMLInputElement).value);
  }

  protected select(selected: 0 | 1): void {
    // Filled before the run, because the action gets no argument and has to read the choice from
    // the frame.
    this.frame.fill({ headerContent: { selected } });
    void this.action.run();
  }

  protected toggleAddList(option: 'add' | 'list'): void {
    // The frame is up to date before listeners of the event run.
    this.frame.fill({ headerContent: { showAdd: option === 'add' } });
    this.events.emit('areaFormToggle', option);
  }
}
