import { inject, Injectable } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import { ModalService } from '@/common/Dialogs/modalService';
import { BrowserService } from '@/common/Utils/browserService';
import { openPdf } from '@/device/browser/openPdf';
import { DeviceFiles } from '@/device/deviceFiles';

/** What a finished report is for: to be seen, to be kept, or only to be handed on. */
export type PdfMode = 'open' | 'fromReview' | '';

export interface FinishedPdf {
  id: string | number;
  blob: Blob;
}

/** Copies only: every sync empties the folder. */
const folder = { area: 'cache', name: 'PDFs' } as const;

/** Hands a finished report to whoever asked for it. */
@Injectable({ providedIn: 'root' })
export class PdfOutput {
  private readonly files = inject(DeviceFiles);
  private readonly browser = inject(BrowserService);
  private readonly modals = inject(ModalService);
  private readonly events = inject(AppEvents);

  async outputPDF(blob: Blob, fileName: string, mode: PdfMode): Promise<void> {
    const name = fileNameFrom(fileName);
    if (mode === 'fromReview') this.events.emit('pdfFinished');
    if (mode === '') return;
    if (this.browser.isMobileApp()) return this.openOnDevice(blob, name);
    if (mode === 'open') openPdf(blob);
    else download(blob, name);
  }

  /** The copy that was written to be opened. Fails when there is none. */
  deletePDF(fileName: string): Promise<void> {
    return this.files.remove(folder, fileNameFrom(fileName));
  }

  private async openOnDevice(blob: Blob, name: string): Promise<void> {
    try {
      await this.files.writeBytes(folder, name, blob);
      await this.files.openPdf(folder, name);
    } catch (error) {
      console.error('Error: Could not save pdf', error);
      this.modals.openErrorModal('The report could not be opened. Is there room on this phone?');
    }
  }
}

/** Record numbers are typed by people, and file names can't hold all of what they type. */
export function fileNameFrom(text: string): string {
  return text.replace(/[\u0000-\u001f\\/:*?"<>|]/g, '-').replace(/^\.+/, '-');
}

function download(blob: Blob, name: string): void {
  const url = URL.createObjectURL(blob);
  const link = Object.assign(document.createElement('a'), { href: url, download: name });
  link.click();
  // The download reads it while it starts.
  setTimeout(() => URL.revokeObjectURL(url), 60_000);
}
