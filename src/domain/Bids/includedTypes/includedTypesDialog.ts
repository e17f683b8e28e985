import { inject, Injectable } from '@angular/core';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { IncludedTypes } from './includedTypes';

@Injectable({ providedIn: 'root' })
export class IncludedTypesDialog {
  private readonly dialogs = inject(DialogOpener);

  /** Which kinds of window work count in the total: the edited copy, or null on "Cancel". */
  openIncludedTypesModal(includedTypes: IncludedTypes): DialogHandle<IncludedTypes | null> {
    const load = async () =>
      (await import('@/domain/Bids/includedTypes/includedTypes')).IncludedTypesModalController;
    return this.dialogs.open(load, { windowClass: 'includedTypesModal', data: includedTypes });
  }
}
