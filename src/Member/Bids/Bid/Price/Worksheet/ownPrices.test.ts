/*
 * Hosts the two price inputs in a small component and drives them with DOM events, to show that
 * leaving an input rounds its price only if it was typed since the last calculation. A signal
 * plays the tab's changed fields, which decide both the rounding and the lock on the other input.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PriceTab } from '../priceTab';
import { OwnPrices, type OwnPriceField } from './ownPrices';
import type { TypedPrices } from './typedPrices';

@Component({
  template: `<sv-own-prices
    lineId="1"
    [fields]="fields"
    [prices]="prices()"
    (pricesChange)="prices.set($event)"
  />`,
  imports: [OwnPrices],
})
class Line {
  readonly fields: OwnPriceField[] = [
    { kind: 'each', label: 'Each', decimalPlace: 10 },
    { kind: 'total', label: 'Total', decimalPlace: 100 },
  ];
  /** Worked out from a total of 150. */
  readonly prices = signal<TypedPrices>({ each: '5.24', total: '150' });
}

it('changes a price that was typed, not one that was only passed through', async () => {
  const changedFields = signal<readonly string[]>([]);
  const tab = {
    changedFields: () => new Set(changedFields()),
    highlight: (field: string) => changedFields.set([field]),
  };
  TestBed.configureTestingModule({ providers: [{ provide: PriceTab, useValue: tab }] });
  const fixture = TestBed.createComponent(Line);
  await fixture.whenStable();
  const [each, total] = (fixture.nativeElement as HTMLElement).querySelectorAll('input');
  const { prices } = fixture.componentInstance;

  // Rounding to tenths would make this 5.2, which would count as typed and then change the total.
  each.dispatchEvent(new Event('blur'));
  await fixture.whenStable();
  expect(each.value).toBe('5.24');
  expect(prices()).toEqual({ each: '5.24', total: '150' });
  expect(changedFields()).toEqual([]);

  each.value = '6.38';
  each.dispatchEvent(new Event('input'));
  // Lets the typed state reach `[round]` before the blur, which then turns 6.38 into 6.4.
  await fixture.whenStable();
  each.dispatchEvent(new Event('blur'));
  await fixture.whenStable();
  expect(prices()).toEqual({ each: '6.4', total: '150', lead: 'each' });
  expect(total.disabled).toBe(true);

  // As a calculation leaves them.
  prices.set({ each: '6.40', total: '183', lead: 'each' });
  // Emptying the changed fields is what unlocks the total again, while `lead` stays with the
  // prices.
  changedFields.set([]);
  await fixture.whenStable();
  expect([each.value, total.disabled]).toEqual(['6.40', false]);
});
