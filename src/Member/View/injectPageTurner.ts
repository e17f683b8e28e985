import { inject, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { HistoryService } from '@/common/Navigation/historyService';
import { PageBackground } from '@/common/Navigation/pageBackground';
import type { StateName } from '@/wiring/stateName';
import type { PageImage } from './highlightPage';

interface ViewerParams {
  imageList: readonly PageImage[] | null;
  index: number;
  goBack: StateName;
  backParams: Record<string, unknown> | null;
}

/**
 * What both viewers do: the pages lie in a ring, and the way back leads to where the opener says. For a viewer's
 * constructor. Without its list, as after a reload, a viewer has nothing to show and goes back at once.
 */
export function injectPageTurner() {
  const history = inject(HistoryService);
  const { imageList, index, goBack, backParams } = {
    ...inject(UIRouterGlobals).params,
  } as unknown as ViewerParams;
  const pages = imageList ?? [];
  const position = signal(index);
  const leave = () => history.goToNoHistory(goBack, backParams ?? undefined);

  inject(PageBackground).svBackgroundClass.set('svBlackBackground');
  // However the viewer is left, back never leads to it.
  history.setNoHistory();
  if (!pages.length) void leave();

  return {
    pages,
    position: position.asReadonly(),
    leave,
    turn: (step: 1 | -1) => position.update((at) => (at + step + pages.length) % pages.length),
  };
}
