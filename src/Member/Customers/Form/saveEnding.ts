import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import type { SaveResult } from '@/common/Requests/saveResult';
import { BrowserService } from '@/common/Utils/browserService';
import { CustomerOfflineDBService } from '@/domain/Customers/customerOfflineDBService';
import type { EditedPlace } from '@/domain/Customers/editedCustomerList';

/** What follows the save of a stored customer or building, however it ended. */
@Injectable({ providedIn: 'root' })
export class SaveEnding {
  private readonly offline = inject(CustomerOfflineDBService);
  private readonly browser = inject(BrowserService);
  private readonly modals = inject(ModalService);

  /** True when the edit is safe, on the server or in the queue; else the user has been told. */
  async isSafe({ outcome }: SaveResult, edited: EditedPlace): Promise<boolean> {
    if (outcome === 'failed') {
      this.reportFailure();
      return false;
    }
    if (!this.browser.isMobileApp()) return true;
    // Also after a save that arrived: should the signal go now, the next edit would start from the old row and undo it.
    const patch = outcome === 'queued' ? this.offline.updateCache(edited) : this.offline.patchCache(edited);
    await patch.catch(() => undefined);
    return true;
  }

  reportFailure(): void {
    this.modals.openErrorModal('Your changes could not be saved. Please try again.');
  }
}
