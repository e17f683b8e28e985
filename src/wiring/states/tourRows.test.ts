import { UIView, type Ng2StateDeclaration, type Transition } from '@uirouter/angular';
import { signUpStates } from './registration';
import { states } from './states';

/** With nothing of their own to look at. */
const leftOut = [
  // A spinner behind a page of the web site.
  'emptyState',
];

async function isScreen(state: Ng2StateDeclaration): Promise<boolean> {
  if (state.abstract || state.redirectTo) return false;
  await state.lazyLoad?.({} as Transition, state);
  const component = state.component ?? Object.values(state.views ?? {})[0]?.component;
  return !!component && component !== UIView;
}

/** Asked of another process: the rows belong to the browser tests, and import Playwright. */
function touredStates(): string[] {
  const script = `import { rows } from './e2e/tour/rows.ts'; console.log(rows.map((row) => row.state).join(' '))`;
  const options = ['--import=tsx', '--input-type=module', '--eval', script];
  const { execFileSync } = process.getBuiltinModule('node:child_process');
  return execFileSync(process.execPath, options, { encoding: 'utf8' }).split(/\s/);
}

it('has a row in e2e/tour/rows/ for every screen', async () => {
  const toured = touredStates();
  const withoutRow: string[] = [];
  for (const state of [...states, ...signUpStates]) {
    if (!toured.includes(state.name!) && (await isScreen(state))) withoutRow.push(state.name!);
  }
  expect(withoutRow.toSorted()).toEqual(leftOut);
}, 60_000);
