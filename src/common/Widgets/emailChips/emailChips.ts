import {
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  input,
  model,
  signal,
  viewChild,
} from '@angular/core';
import { Icon } from '../icon/icon';
import { addressParts, readTyped } from './addresses';

const mostAddresses = 10;
let fields = 0;

/**
 * A list of e-mail addresses: `<sv-email-chips label="Email" [(addresses)]="emails" />`. What is typed becomes an
 * address at a space, comma, semicolon or Enter, and when the user leaves the field. What isn't taken stays in it.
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
  protected readonly addressParts = addressParts;
  protected readonly isFull = computed(() => this.addresses().length >= mostAddresses);
  private readonly holdsText = signal(false);
  protected readonly showsField = computed(() => !this.isFull() || this.holdsText());

  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');

  /** Takes what is still being typed, as leaving the field does. */
  addTyped(): void {
    const field = this.field()?.nativeElement;
    if (field) this.take(field, `${field.value},`);
  }

  // The text is searched for separators, since on-screen keyboards send no reliable key events.
  protected onInput(field: HTMLInputElement): void {
    this.take(field, field.value);
  }

  protected remove(address: string): void {
    this.addresses.update((all) => all.filter((each) => each !== address));
  }

  private take(field: HTMLInputElement, text: string): void {
    const { complete, typing } = readTyped(text);
    // A new value would move the cursor to the end.
    if (complete.length) field.value = [...this.add(complete), typing].filter(Boolean).join(' ');
    this.holdsText.set(!!field.value);
  }

  /** Returns the addresses that were refused, and those for which there is no room. */
  private add(typed: string[]): string[] {
    const added = new Set(typed.filter((address) => !this.addresses().includes(address)));
    const room = mostAddresses - this.addresses().length;
    const accepted = [...added].filter((address) => this.accepts()(address)).slice(0, room);
    if (accepted.length) this.addresses.update((all) => [...all, ...accepted]);
    return [...added].filter((address) => !accepted.includes(address));
  }
}
