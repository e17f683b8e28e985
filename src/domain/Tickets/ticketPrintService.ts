/*
 * Sends a ticket to paper or to a PDF along two paths, chosen by its module. A ticket of
 * 'Inspections' is built on the device through the `INSPECTION_TICKET_PDF` token, and other
 * tickets go to a page of the site. The token's builder loads its code at the first call, so
 * injecting this service doesn't load it. The e-mail composer gets either the page's answer or a
 * `File` made of the built PDF.
 */
import { inject, Injectable, InjectionToken, Injector } from '@angular/core';
import { fileNameFrom } from '@/common/Pdf/pdfOutput';
import type { Id } from '@/common/Requests/resource';
import { SitePages } from '@/common/Requests/sitePages';
import { PageAddress } from '@/common/Utils/pageAddress';
import { openOutside } from '@/device/openOutside';
import type { PdfBuilder, PdfData } from '@/domain/Email/composerInputs';
import { siteroot } from '@/wiring/settings';
import type { BuiltPdf, InspectionTicketPdf } from './inspectionTicketPDF/inspectionTicketPDFService';

/** Fetches the builder when a sheet is wanted. */
export const INSPECTION_TICKET_PDF = new InjectionToken<InspectionTicketPdf>('INSPECTION_TICKET_PDF', {
  factory: () => {
    // Taken now, because `inject` works only while the factory runs; `builder` runs later, after
    // an await.
    const injector = inject(Injector);
    const builder = async () => {
      const { InspectionTicketPDFService } = await import('./inspectionTicketPDF/inspectionTicketPDFService');
      return injector.get(InspectionTicketPDFService);
    };
    return {
      openPDF: async (...ticket) => (await builder()).openPDF(...ticket),
      uploadToServer: async (pdf) => (await builder()).uploadToServer(pdf),
    };
  },
});

export interface PrintedTicket {
  id: Id;
  moduleName: string | null;
  inspectionId?: Id | null;
}

interface TicketPdfData extends PdfData {
  module?: string | null;
  ticketNumber?: Id;
  inspectionId?: Id | null;
}

const printPage = '/tickets/ticketPrint.php';
const fromInspection = 'Inspections';

@Injectable({ providedIn: 'root' })
export class TicketPrintService implements PdfBuilder {
  private readonly pages = inject(SitePages);
  private readonly address = inject(PageAddress);
  private readonly onDevice = inject(INSPECTION_TICKET_PDF);

  async generatePDFForEmail(id: Id, data: TicketPdfData): Promise<File | string> {
    if (data.module !== fromInspection) {
      // `id` comes after the spread, so it replaces an `id` that `data` may carry.
      return this.pages.postJson(printPage, { ...data, id });
    }
    const { blob } = await this.onDevice.openPDF(id, data.inspectionId, false);
    return new File([blob], fileNameFrom(`${data.ticketNumber}.pdf`), { type: 'application/pdf' });
  }

  print(module: string | null, isTemplate: boolean, id: Id): void {
    openOutside(`${siteroot}${printPage}?module=${module}&id=${id}&isTemplate=${isTemplate}`);
  }

  /** The site knows which tickets its page prints; those drawn here are uploaded for it. Failures aren't shown. */
  async bulkPrint(tickets: PrintedTicket[]): Promise<void> {
    const drawn = tickets.filter(({ moduleName }) => moduleName === fromInspection);
    if (tickets.length > 1) {
      // Not awaited before the page opens: after an await the browser may no longer count the call
      // as part of the user's click. The `catch` makes the returned promise resolve even when a
      // drawing or an upload fails.
      const uploading = this.drawAndUpload(drawn).catch(() => undefined);
      openOutside(siteroot + printPage);
      return uploading;
    }
    // The list must hold a ticket: with an empty one there is nothing to destructure, and the
    // promise rejects.
    const [{ id, moduleName, inspectionId }] = tickets;
    if (drawn.length) await this.onDevice.openPDF(id, inspectionId, true);
    else this.print(moduleName, false, id);
  }

  /** The task list of a janitorial bid, in place of the app. */
  preview(id: Id, rid: Id): void {
    this.address.leaveFor(`${siteroot}/modules/janitorial/taskList/?task=preview&id=${id}&rid=${rid}`);
  }

  private async drawAndUpload(tickets: PrintedTicket[]): Promise<void> {
    const built: BuiltPdf[] = [];
    // Sheets are drawn one after another, and uploads start together once the last is drawn. If
    // the second of three can't be drawn, none is uploaded.
    for (const { id, inspectionId } of tickets)
      built.push(await this.onDevice.openPDF(id, inspectionId, false));
    await Promise.all(built.map((pdf) => this.onDevice.uploadToServer(pdf)));
  }
}
