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

  constructor() {
    let locked: Control[] = [];
    afterRenderEffect(() => {
      if (this.svDisableContents()) {
        const controls = [...this.element.querySelectorAll<Control>('input, textarea, select, button')];
        locked = controls.filter((control) => !isLocked(control));
        for (const control of locked) setLocked(control, true);
      } else {
        for (const control of locked) setLocked(control, false);
        locked = [];
      }
    });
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
