import { afterRenderEffect, ElementRef, inject } from '@angular/core';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { ticketWorktypesConst } from '@/wiring/storageKeys';

/**
 * Scrolls the work list to where it was left for a note, once `isFilled` holds. Gives the function that notes the
 * place. It is used once, so any later visit starts at the top.
 */
export function keptScroll(isFilled: () => boolean): () => void {
  const storage = inject(LocalStorageService);
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const scroller = () => host.closest('main');
  const top = storage.takeOnce(ticketWorktypesConst)?.scrollYPos ?? 0;

  const restore = afterRenderEffect(() => {
    if (!isFilled()) return;
    scroller()?.scrollTo(0, top);
    restore.destroy();
  });
  return () => storage.set(ticketWorktypesConst, { scrollYPos: scroller()?.scrollTop ?? 0 });
}
