/*
 * Types two words into the search box one after the other, runs out the debounce each time, and
 * compares the `search` model with the text expected.
 */
import { TestBed } from '@angular/core/testing';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { ListSearch } from './listSearch';

afterEach(() => void vi.useRealTimers());

it('searches without the blank behind the last word, which stays in the field for the next one', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  TestBed.configureTestingModule({ providers: [{ provide: MemberFrame, useValue: { fill: vi.fn() } }] });
  const fixture = TestBed.createComponent(ListSearch);
  TestBed.tick();
  const field = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  for (const [typed, search] of [
    ['wash ', 'wash'],
    ['the', 'wash the'],
  ]) {
    // Appends to what the field still holds: "wash " and "the" give "wash the", where a trimmed
    // field would give "washthe".
    field.value += typed;
    field.dispatchEvent(new Event('input'));
    vi.runAllTimers();
    TestBed.tick();
    expect(fixture.componentInstance.search()).toBe(search);
  }
});
