import {
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  input,
  model,
  viewChild,
} from '@angular/core';
import { Icon } from '../icon/icon';

const mostAddresses = 10;
const separator = /[\s,;]/;
let fields = 0;

/**
 * A list of e-mail addresses: `<sv-email-chips label="Email" [(addresses)]="emails" />`. What is typed becomes an
 * address at a space, comma, semicolon or Enter, and when the user leaves the field.
 */
@Component({
  selector: 'sv-email-chips',
  templateUrl: './emailChips.html',
  styleUrl: './emailChips.scss',
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailChips {
  readonly label = input.required<string>();
  readonly addresses = model.required<readonly string[]>();
  readonly disabled = input(false);
  /** Refuses an address by returning false; its text then stays in the field. */
  readonly accepts = input<(address: string) => boolean>(() => true);

  protected readonly id = `svEmailChips${fields++}`;
  protected readonly isFull = computed(() => this.addresses().length >= mostAddresses);

  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');

  /** Takes what is still being typed, as leaving the field does. */
  addTyped(): void {
    const field = this.field()?.nativeElement;
    if (field) field.value = this.add(field.value.split(separator)).join(' ');
  }

  // The text is searched for separators, since on-screen keyboards send no reliable key events.
  protected onInput(field: HTMLInputElement): void {
    const parts = field.value.split(separator);
    const rest = parts.pop() ?? '';
    if (parts.length) field.value = [...this.add(parts), rest].filter(Boolean).join(' ');
  }

  protected remove(address: string): void {
    this.addresses.update((all) => all.filter((each) => each !== address));
  }

  /** Returns the addresses that were refused. */
  private add(parts: string[]): string[] {
    const typed = parts.filter((address) => address && !this.addresses().includes(address));
    const accepted = typed.filter((address) => this.accepts()(address));
    if (accepted.length) {
      this.addresses.update((all) => [...new Set([...all, ...accepted])].slice(0, mostAddresses));
    }
    return typed.filter((address) => !accepted.includes(address));
  }
}
