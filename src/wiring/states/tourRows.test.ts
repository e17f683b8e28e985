import { UIView, type Ng2StateDeclaration, type Transition } from '@uirouter/angular';
import { signUpStates } from './registration';
import { placeholder } from './screen';
import { states } from './states';

/** Built, but with nothing of their own to look at, or not to be reached yet. */
const leftOut = [
  // A spinner behind a page of the web site.
  'emptyState',
];

async function isBuilt(state: Ng2StateDeclaration): Promise<boolean> {
  await state.lazyLoad?.({} as Transition, state);
  const component = state.component ?? Object.values(state.views ?? {})[0]?.component;
  return !state.abstract && ![undefined, UIView, await placeholder()].includes(component);
}

it('has a row in e2e/tour/rows/ for every screen that is built', async () => {
  // Read as text: the table belongs to the browser tests, and imports Playwright.
  const { readdirSync, readFileSync } = process.getBuiltinModule('node:fs');
  const rows = readdirSync('e2e/tour/rows')
    .map((file) => readFileSync(`e2e/tour/rows/${file}`, 'utf8'))
    .join();
  const withoutRow: string[] = [];
  for (const state of [...states, ...signUpStates]) {
    if (!rows.includes(`state: '${state.name}'`) && (await isBuilt(state))) withoutRow.push(state.name!);
  }
  expect(withoutRow.toSorted()).toEqual(leftOut);
}, 60_000);
