/*
 * Runs the check-out question in a started app with a signed-in user, answering the checklist
 * request by hand. No list, an empty one and finished checklists let the user go without a dialog;
 * an unfinished one opens it, and the button decides.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { press, shownDialog } from '@/testing/dialogs';
import { UnfinishedChecklistsDialog } from './unfinishedChecklistsDialog';

/**
 * Counts mix text and numbers on purpose of the comparison: '3' and 3 have to count as equal.
 */
const done = { numTasks: '3', completedTasks: 3 };
const half = { numTasks: 12, completedTasks: '2' };

async function ask(checklists: object[] | null) {
  const { http } = await startApp();
  const answer = TestBed.inject(UnfinishedChecklistsDialog).mayCheckOut('7');
  (await sent(http, '/getInUseChecklistInfoForTicket')).flush(JSON.stringify({ data: checklists }));
  return answer;
}

it.each([[null], [[]], [[done, done]]])(
  'lets somebody with the checklists %j check out',
  async (checklists) => {
    expect(await ask(checklists)).toBe(true);
    expect(document.querySelector('.svDialog')).toBeNull();
  },
);

it.each([
  ['No', false, [half], 'Checklist'],
  ['Yes', true, [done, half], 'Checklists'],
])('warns about unfinished ones; "%s" means %s', async (label, mayCheckOut, checklists, title) => {
  const answer = ask(checklists);
  const dialog = await shownDialog('2 of 12');
  expect(dialog.querySelector('h2')?.textContent).toBe(title);
  await press(label);
  expect(await answer).toBe(mayCheckOut);
});
