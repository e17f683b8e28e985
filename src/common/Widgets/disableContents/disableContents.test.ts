/*
 * Locks and unlocks a form that holds a rounding number field, a checkbox and a button that is
 * disabled from the start. The same helper leaves the text field in both states and reports the
 * price together with each control's state, so the two results can be compared directly.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormsModule } from '@angular/forms';
import { DecimalInput } from '../numberInput/decimalInput';
import { DisableContents } from './disableContents';

@Component({
  selector: 'sv-test-form',
  template: `
    <form [svDisableContents]="isLocked()">
      <input name="price" svDecimalInput round [decimalPlace]="100" [(ngModel)]="price" />
      <input name="isActive" type="checkbox" [ngModel]="true" />
      <button disabled>Never</button>
    </form>
  `,
  imports: [DecimalInput, DisableContents, FormsModule],
})
class TestForm {
  readonly isLocked = signal(false);
  readonly price = signal('');
}

it('a locked form changes nothing, and unlocking frees only what was locked', async () => {
  const fixture = TestBed.createComponent(TestForm);
  const form = fixture.componentInstance;
  await fixture.whenStable();
  const [text, box, button] = fixture.nativeElement.querySelectorAll('input, button');
  text.value = '2,3451';
  text.dispatchEvent(new Event('input'));
  const leave = async () => {
    // The lock is applied in a microtask after drawing, so the blur has to wait for it.
    await fixture.whenStable();
    text.dispatchEvent(new Event('blur'));
    return [form.price(), text.readOnly, text.disabled, box.disabled, button.disabled];
  };
  form.isLocked.set(true);
  // Leaving the read-only field keeps all four decimals. The text is read-only but not disabled,
  // unlike the checkbox.
  expect(await leave()).toEqual(['2.3451', true, false, true, true]);
  form.isLocked.set(false);
  // Now the same blur rounds 2.3451 to hundredths. The button stays disabled because locking
  // records just the controls that were free before.
  expect(await leave()).toEqual(['2.35', false, false, false, true]);
});
