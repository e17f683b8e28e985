import { Directive, inject, input, output } from '@angular/core';
import { CheckChangesService } from './checkChangesService';

/**
 * For controls that lead away from a screen: `<button svCheckChanges (checkClick)="goBack()">`. While there are
 * unsaved changes the user is asked first. With the value "false" the control does nothing.
 */
@Directive({ selector: '[svCheckChanges]', host: { '(click)': 'onClick()' } })
export class CheckChanges {
  readonly svCheckChanges = input<unknown>('');
  readonly checkClick = output<void>();

  private readonly service = inject(CheckChangesService);

  protected onClick(): void {
    if (['false', '0'].includes(String(this.svCheckChanges()))) return;
    this.service.guard(() => this.checkClick.emit());
  }
}
