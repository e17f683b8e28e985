import { ChangeDetectionStrategy, Component, ElementRef, inject, input, model } from '@angular/core';
import { Icon } from '../icon/icon';

/** A card that is closed at first: `<sv-folding-section heading="Upholstery">…` */
@Component({
  selector: 'sv-folding-section',
  template: `
    <button type="button" [attr.aria-expanded]="open()" (click)="toggle()">
      <h2>{{ heading() }}</h2>
      <span class="svQuiet">{{ remark() }}</span>
      <sv-icon name="keyboard_arrow_down" [class.isOpen]="open()" />
    </button>
    @if (open()) {
      <ng-content />
    }
  `,
  styleUrl: './foldingSection.scss',
  imports: [Icon],
  host: { class: 'svCard' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FoldingSection {
  readonly heading = input.required<string>();
  /** Beside the heading, such as "3 of 8". */
  readonly remark = input('');
  readonly open = model(false);

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected toggle(): void {
    this.open.set(!this.open());
    // Once the content is there to scroll to.
    if (this.open()) setTimeout(() => this.element.scrollIntoView({ behavior: 'smooth' }), 100);
  }
}
