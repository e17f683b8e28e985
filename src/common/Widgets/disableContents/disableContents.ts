import { afterRenderEffect, Directive, ElementRef, inject, input } from '@angular/core';

type Control = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement | HTMLButtonElement;

/**
 * Locks a form while its value is true. Texts become read-only, so that they can still be scrolled and copied;
 * everything else is disabled. A control that appears later stays as it is.
 */
@Directive({ selector: '[svDisableContents]' })
export class DisableContents {
  readonly svDisableContents = input.required<boolean>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private locked: Control[] = [];

  constructor() {
    afterRenderEffect(() => {
      const locks = this.svDisableContents();
      // A form sets its controls up a moment after they are drawn, and enables them as it does.
      queueMicrotask(() => (locks ? this.lock() : this.unlock()));
    });
  }

  private lock(): void {
    const controls = [...this.element.querySelectorAll<Control>('input, textarea, select, button')];
    this.locked = controls.filter((control) => !isLocked(control));
    for (const control of this.locked) setLocked(control, true);
  }

  private unlock(): void {
    for (const control of this.locked.splice(0)) setLocked(control, false);
  }
}

function isText(control: Control): control is HTMLInputElement | HTMLTextAreaElement {
  return control.tagName === 'TEXTAREA' || (control.tagName === 'INPUT' && control.type === 'text');
}

function isLocked(control: Control): boolean {
  return isText(control) ? control.readOnly : control.disabled;
}

function setLocked(control: Control, isLocked: boolean): void {
  if (isText(control)) control.readOnly = isLocked;
  else control.disabled = isLocked;
}
