import { inject } from '@angular/core';
import { MemberFrame } from '@/common/Frame/memberFrame';

/** The header of every gallery. Call it from the screen's constructor. */
export function fillGalleryHeader(goBack: () => Promise<void>): void {
  inject(MemberFrame).fill({
    navigationDisplay: { displayBack: true, click: goBack },
    headerContent: { template: 'Images', class: 'basicTitle' },
    tabSettings: { hideTabs: true },
  });
}
