import { ChangeDetectionStrategy, Component, ElementRef, inject, input, signal } from '@angular/core';
import { Icon } from '@/common/Widgets/icon/icon';

/** A card that few bids need, so it is closed at first: `<sv-folding-section title="Upholstery">…` */
@Component({
  selector: 'sv-folding-section',
  template: `
    <button type="button" [attr.aria-expanded]="isOpen()" (click)="toggle()">
      <h2>{{ title() }}</h2>
      <sv-icon name="keyboard_arrow_down" [class.isOpen]="isOpen()" />
    </button>
    @if (isOpen()) {
      <ng-content />
    }
  `,
  styleUrl: './foldingSection.scss',
  imports: [Icon],
  host: { class: 'svCard' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FoldingSection {
  readonly title = input.required<string>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly isOpen = signal(false);

  protected toggle(): void {
    this.isOpen.update((isOpen) => !isOpen);
    // Once the content is there to scroll to.
    if (this.isOpen()) setTimeout(() => this.element.scrollIntoView({ behavior: 'smooth' }), 100);
  }
}
