/*
 * Destroys a screen while its list is still restoring the first of two saved headers, then lets
 * the pending query answer and checks that the second header isn't fetched.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ListHeader } from '@/common/Lists/listHeader';
import { ListRow } from './listRow';
import { MultiHeaderList } from './multiHeaderList';

const names = ['Today', 'Upcoming'];

@Component({
  template: `<sv-multi-header-list [headers]="headers" [queryList]="query" [startAt]="left">
    <p *svListRow="let row of headers"></p>
  </sv-multi-header-list>`,
  imports: [ListRow, MultiHeaderList],
})
class TestScreen {
  readonly headers = names.map((name) => new ListHeader<object>({ name, propertyName: [] }));
  /**
   * Both names match a header, so a restore that went on would call the query a second time.
   */
  readonly left = { headers: names.map((name) => ({ name, limit: 20 })), scrollTop: 40 };
  readonly query = vi.fn<() => Promise<object[]>>();
}

it('reads nothing more, and logs no error, when it is left while it goes back to its place', async () => {
  const screen = TestBed.createComponent(TestScreen);
  const { query } = screen.componentInstance;
  let answer!: (rows: object[]) => void;
  // The promise stays open until the test calls `answer`, which holds the restore in the middle of
  // its first load.
  query.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  screen.detectChanges();
  await vi.waitFor(() => expect(query).toHaveBeenCalled());
  screen.destroy();
  answer([]);
  // A timer fires after all pending promise callbacks, so whatever the restore still does after
  // the answer has happened before the count is checked.
  await new Promise((done) => setTimeout(done));
  expect(query).toHaveBeenCalledTimes(1);
});
