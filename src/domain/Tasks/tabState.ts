import type { LoadState, PageLoad } from '@/common/Widgets/pageState/pageLoad';

type Load = Pick<PageLoad<unknown>, 'state' | 'reload'>;

/** The load state of a tab whose rows need all of these loads. */
export function tabState(loads: Load[], rows: readonly unknown[]): LoadState {
  const states = loads.map((load) => load.state());
  if (states.includes('failed')) return 'failed';
  if (states.includes('loading')) return 'loading';
  return rows.length ? 'filled' : 'empty';
}

export function retryFailed(loads: Load[]): void {
  for (const load of loads) if (load.state() === 'failed') void load.reload();
}
