import { TestBed } from '@angular/core/testing';
import { DateField } from './dateField';
import { readDate } from './readDate';

it.each([
  ['02/29/2024', 'MM/DD/YYYY', '2024-02-29'],
  ['29/02/2024', 'DD/MM/YYYY', '2024-02-29'],
  ['Thu 02/29/2024', 'ddd MM/DD/YYYY', '2024-02-29'],
  ['29/02/2024', 'MM/DD/YYYY', null],
  ['02/30/2024', 'MM/DD/YYYY', null],
  ['2/9/2024', 'MM/DD/YYYY', null],
  ['02/29/2024x', 'MM/DD/YYYY', null],
])('"%s" read as %s is %s', (text, pattern, day) => {
  expect(readDate(text, pattern)?.toLocaleDateString('sv') ?? null).toBe(day);
});

it('a date field writes and reads the user’s pattern', async () => {
  const fixture = TestBed.createComponent(DateField);
  fixture.componentRef.setInput('label', 'Completed');
  fixture.componentRef.setInput('dateFormat', 'DD/MM/YYYY');
  fixture.componentRef.setInput('date', new Date(2024, 1, 5));
  await fixture.whenStable();
  const field = fixture.nativeElement.querySelector('input') as HTMLInputElement;
  const type = async (text: string) => {
    field.value = text;
    field.dispatchEvent(new Event('input'));
    field.dispatchEvent(new Event('change'));
    await fixture.whenStable();
    return fixture.componentInstance.date()?.toDateString() ?? null;
  };
  expect(field.value).toBe('05/02/2024');
  expect(await type('13/02/2024')).toBe('Tue Feb 13 2024');
  expect(await type('02/13/2024')).toBeNull();
  expect(fixture.nativeElement.textContent).toContain('Enter a date as DD/MM/YYYY');
  expect(await type('')).toBeNull();
  expect(fixture.componentInstance.isInvalid()).toBe(false);
});
