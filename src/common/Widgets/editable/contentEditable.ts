import { booleanAttribute, Directive, ElementRef, forwardRef, inject, input } from '@angular/core';
import { type ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { cleanMarkup } from '@/common/Markup/cleanMarkup';
import { withTypedLines } from '@/common/Markup/typedMarkup';
import { escapeMarkup } from '@/common/Utils/msg';

/** Notes with line breaks and simple markup: `<div [svContentEditable]="mayEdit" stripBr [(ngModel)]="notes"></div>` */
@Directive({
  selector: '[svContentEditable]',
  host: {
    role: 'textbox',
    'aria-multiline': 'true',
    // A wide table or huge text stays inside the box.
    style: 'overflow: auto',
    '[attr.contenteditable]': 'svContentEditable()',
    '(beforeinput)': 'onBeforeInput($event)',
    '(input)': 'onChange()',
    '(blur)': 'onLeave()',
  },
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => ContentEditable), multi: true }],
})
export class ContentEditable implements ControlValueAccessor {
  readonly svContentEditable = input(true, { transform: booleanAttribute });
  /** The lone line break that a browser leaves in an emptied element counts as nothing. */
  readonly stripBr = input(false, { transform: booleanAttribute });

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private changed: (value: string) => void = () => undefined;
  private touched: () => void = () => undefined;
  private last = '';
  /** The value as it was given, and what the cleaner left of it. */
  private written = { value: '', markup: '' };

  writeValue(value: string | null): void {
    this.element.innerHTML = cleanMarkup(withTypedLines(value));
    this.last = this.element.innerHTML;
    this.written = { value: value ?? '', markup: this.last };
  }

  registerOnChange(changed: (value: string) => void): void {
    this.changed = changed;
  }

  registerOnTouched(touched: () => void): void {
    this.touched = touched;
  }

  protected onBeforeInput(event: InputEvent): void {
    if (event.inputType === 'insertParagraph') {
      // A new line is a line break: browsers would start a paragraph, each with markup of its own.
      event.preventDefault();
      document.execCommand('insertLineBreak');
    } else if (event.dataTransfer && event.inputType.startsWith('insertFrom')) {
      // Pasted or dropped, not a spelling correction. Unlike a change of the DOM, the command can be undone.
      event.preventDefault();
      const markup = markupOf(event.dataTransfer);
      if (markup) document.execCommand('insertHTML', false, markup);
    }
  }

  protected onChange(): void {
    const markup = this.element.innerHTML;
    if (markup === this.last) return;
    this.last = markup;
    const shown = this.stripBr() && markup === '<br>' ? '' : markup;
    // An edit that is undone must not cost the note its pictures.
    this.changed(shown === this.written.markup ? this.written.value : cleanMarkup(shown));
  }

  protected onLeave(): void {
    this.onChange();
    this.touched();
  }
}

function markupOf(data: DataTransfer): string {
  return (
    cleanMarkup(data.getData('text/html')).trim() ||
    escapeMarkup(data.getData('text/plain')).replace(/\r?\n/g, '<br>')
  );
}
