/*
 * Gathers a ticket, the deficiencies of its inspection and their pictures into one report, has
 * that written as a PDF and gives the file back with the ticket's id. The reads go in two rounds,
 * because the pictures can be asked for only when the company and the items are known. A read that
 * rejects makes the whole build reject. Uploading is a separate step, for which the caller passes
 * in a finished PDF.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { cityStateZip } from '@/common/Filters/cityStateZip';
import { plainText } from '@/common/Markup/plainText';
import { PdfOutput } from '@/common/Pdf/pdfOutput';
import type { Id } from '@/common/Requests/resource';
import { SitePages } from '@/common/Requests/sitePages';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { EmployeeAssignmentsService } from '@/domain/Employees/employeeAssignmentsService';
import { ReportPictures } from '@/domain/Images/reportPictures';
import { Deficiencies } from '@/domain/Inspections/deficiencies';
import { companyOnReport } from '@/domain/Reports/companyOnReport';
import type { ReportPlace } from '@/domain/Reports/reportHead';
import { ReportWriter } from '@/domain/Reports/reportWriter';
import { DatePrefsReader } from '@/domain/Tasks/datePrefs';
import { TicketService } from '../ticketService';
import type { InspectionTicketReport } from './inspectionTicketPages';
import { ticketInfoRows } from './ticketInfoRows';

/**
 * The id travels with the file, since the upload needs both and the blob doesn't tell its ticket.
 */
export interface BuiltPdf {
  id: Id;
  blob: Blob;
}

/** Draws the sheet of a ticket that was raised from an inspection. It holds one build at a time. */
export interface InspectionTicketPdf {
  /**
   * The file comes back whether or not `print` is set; with it, the sheet is also opened before
   * the promise resolves.
   */
  openPDF(ticketId: Id, inspectionId: Id | null | undefined, print: boolean): Promise<BuiltPdf>;
  uploadToServer(pdf: BuiltPdf): Promise<unknown>;
}

/** Makes the sheet of a ticket that was raised from an inspection: its cover and what was found wanting. */
@Injectable({ providedIn: 'root' })
export class InspectionTicketPDFService implements InspectionTicketPdf {
  private readonly user = inject(SignedInUser);
  private readonly tickets = inject(TicketService);
  private readonly users = inject(UsersService);
  private readonly buildings = inject(CustomerBuildingService);
  private readonly prefs = inject(DatePrefsReader);
  private readonly deficiencies = inject(Deficiencies);
  private readonly assignments = inject(EmployeeAssignmentsService);
  private readonly pictures = inject(ReportPictures);
  private readonly writer = inject(ReportWriter);
  private readonly output = inject(PdfOutput);
  private readonly pages = inject(SitePages);

  async openPDF(ticketId: Id, inspectionId: Id | null | undefined, print: boolean): Promise<BuiltPdf> {
    // A bare `String` would turn a missing inspection id into the word "undefined" or "null".
    const report = await this.gather(String(ticketId), String(inspectionId ?? ''));
    // In the head, `name` is the ticket's number and not its title: ticket 1009 gives "Ticket
    // 1009" and Inspection_Ticket_1009.pdf.
    const number = report.head.name;
    const blob = await this.writer.write({ kind: 'inspectionTicket', report, title: `Ticket ${number}` });
    // Awaited, so a failure to open the sheet rejects `openPDF` too, although the file has been
    // made by then.
    if (print) await this.output.outputPDF(blob, `Inspection_Ticket_${number}.pdf`, 'open');
    return { id: ticketId, blob };
  }

  /** For the site's page that prints several tickets. */
  uploadToServer({ id, blob }: BuiltPdf): Promise<unknown> {
    const { userId, token } = this.user;
    const form = new FormData();
    form.append('token', token ?? '');
    form.append('userId', userId);
    form.append('id', String(id));
    // The name of this field carries both ids: user 7 and ticket 709 make upload_ticket_7_709.
    form.append(`upload_ticket_${userId}_${id}`, blob);
    return this.pages.postMultipart('/tickets/uploadPrint.php', form);
  }

  private async gather(ticketId: string, inspectionId: string): Promise<InspectionTicketReport> {
    const key = this.tickets.keyOf(ticketId);
    // None of these needs another's result, so they run side by side. The names on the left must
    // keep the order of the calls.
    const [ticket, workday, company, building, prefs, assigned, areas] = await Promise.all([
      this.tickets.getTicket(key),
      this.tickets.getTicketWorkday(key),
      this.users.getUserInfoForReview({ userId: this.user.userId }),
      this.buildings.getCustomerBuildingForReview({ inspectionId }),
      this.prefs.read(),
      this.assignments.getAssignedEmployees({ assignedId: ticketId, type: 'Ticket' }),
      this.deficiencies.getInspectionTicketAreas(ticketId, inspectionId),
    ]);
    // Checked before the second round, so no pictures are fetched for a ticket that can't be
    // drawn.
    if (!ticket) throw new Error(`There is no ticket ${ticketId}`);
    // One flat list, so that the photos of all areas are asked for in a single call. The ids go
    // along, because the layout later finds an item's photos by them.
    const items = areas.flatMap(({ inspects }) => inspects.flatMap(({ inspectItems }) => inspectItems));
    const [logo, photos] = await Promise.all([
      this.pictures.getLogo(company.companyLogo),
      this.pictures.ofItems(items.map(({ id, images }) => ({ id, rows: images }))),
    ]);
    // The rows of the cover take plain names, not the assignment records.
    const names = assigned.map(({ displayName }) => displayName);
    // The ticket's name is passed on as it is, but its description may hold markup, which would
    // otherwise be printed as text. Without a building the place stays empty as well, and the
    // layout has to cope with that.
    return {
      head: {
        company: companyOnReport(company, logo),
        name: ticket.ticketNumber,
        tableTitle: 'Ticket',
        rows: ticketInfoRows({ ...ticket, workday, assigned: names }, prefs),
        place: building && placeOf(building),
      },
      title: ticket.name,
      notes: plainText(ticket.description),
      areas,
      photos,
    };
  }
}

/**
 * Renames the building's fields to those of a report's head and joins city, state and zip into one
 * line.
 */
function placeOf(building: Record<string, string | null>): ReportPlace {
  const { customerName, buildingName, buildingAddress, buildingCity, buildingState, buildingZip } = building;
  return {
    name: customerName,
    buildingName,
    address: buildingAddress,
    cityStateZip: cityStateZip(buildingCity, buildingState, buildingZip),
  };
}
