import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';
import { Icon } from '../icon/icon';

const mostAddresses = 10;
let fields = 0;

/**
 * A list of e-mail addresses: `<sv-email-chips label="Email" [(addresses)]="emails" />`. What is typed becomes an
 * address at a blank, comma, semicolon or Enter, and when the user leaves the field.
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
  /** Refuses an address by answering false; its text then stays in the field. */
  readonly accepts = input<(address: string) => boolean>(() => true);

  protected readonly id = `svEmailChips${fields++}`;
  protected readonly isFull = computed(() => this.addresses().length >= mostAddresses);

  // The text is searched for separators, since the keyboards of phones don't say which key was pressed.
  protected onInput(field: HTMLInputElement): void {
    const parts = field.value.split(/[\s,;]/);
    const rest = parts.pop() ?? '';
    if (parts.length) field.value = [...this.add(parts), rest].join('');
  }

  protected addAll(field: HTMLInputElement): void {
    field.value = this.add([field.value.trim()]).join('');
  }

  protected remove(address: string): void {
    this.addresses.update((all) => all.filter((each) => each !== address));
  }

  /** Answers what was refused. */
  private add(parts: string[]): string[] {
    const typed = parts.filter((address) => address && !this.addresses().includes(address));
    const accepted = typed.filter((address) => this.accepts()(address));
    if (accepted.length) {
      this.addresses.update((all) => [...new Set([...all, ...accepted])].slice(0, mostAddresses));
    }
    return typed.filter((address) => !accepted.includes(address));
  }
}
