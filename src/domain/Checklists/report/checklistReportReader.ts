/*
 * Gathers everything the checklist report prints into one ChecklistReportData, by either of two
 * ways. With an account, read requests the records in parallel and then loads the pictures, which
 * depend on those answers. For a review, readReview takes the records from the cache it is handed
 * and loads only pictures. Both report failing pictures through orTell and end in
 * withTasksAndPhotos, which nests tasks and photos in their areas.
 */
import { inject, Injectable } from '@angular/core';
import { dateOrder } from '@/common/Account/Preferences/dateOrder';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService, type ReportHeader } from '@/common/Account/usersService';
import { ModalService } from '@/common/Dialogs/modalService';
import { cityStateZip } from '@/common/Filters/cityStateZip';
import { byPrintOrder, joinRows } from '@/common/Lists/joinRows';
import type { ReportPhoto } from '@/common/Pdf/photoGrid';
import { storedDay } from '@/common/Time/storedDay';
import { sameText } from '@/common/Utils/sameText';
import type { Place } from '@/domain/Customers/customer';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';
import { ImageService } from '@/domain/Images/imageService';
import { byImageName, ReportPictures, type KeyedPhoto } from '@/domain/Images/reportPictures';
import { formatReviewDate } from '@/domain/Inspections/review/reviewDates';
import { companyOnReport } from '@/domain/Reports/companyOnReport';
import type { ReportPlace } from '@/domain/Reports/reportHead';
import type { ChecklistAreaImage, ChecklistTaskRow, ShownChecklist, ShownChecklistArea } from '../checklist';
import {
  ChecklistAreasToChecklistService,
  ChecklistImagesToChecklistAreaService,
} from '../checklistPartServices';
import { ChecklistService } from '../checklistService';
import {
  isResult,
  type ChecklistReportData,
  type ReportedArea,
  type ReportedChecklist,
} from './checklistPages';

/** A checklist's record, with the choice whether the areas' notes and photos are wanted. */
export type ChecklistToReport = ReportedChecklist &
  Pick<ShownChecklist, 'id' | 'customerId' | 'customerBuildingId' | 'displayDate'> & {
    /**
     * Compared as a number, so 1, "1" and true switch notes and photos on; null, a missing value
     * and the text "true" leave them off.
     */
    showNotesImages?: boolean | string | number | null;
  };

/** What the page of a checklist's review holds. Its readers have no account to read more with. */
export interface ChecklistReviewCache {
  /** Its date is "MM-DD-YY". */
  checklistData: ReportedChecklist & Pick<ShownChecklist, 'id' | 'displayDate'>;
  userData: ReportHeader;
  /**
   * Null leaves the report without a place.
   */
  buildingData: (Place & { name?: string | null; buildingName?: string | null }) | null;
  taskData: readonly ChecklistTaskRow[];
  areaData: readonly ShownChecklistArea[];
  /** 1 includes notes and photos. */
  notesAndImg: string | number | null;
  checklistImages: readonly (ChecklistAreaImage & KeyedPhoto)[];
}

/**
 * The area id stays on each photo because the join in withTasksAndPhotos needs it.
 */
type AreaPhoto = ReportPhoto & Pick<ChecklistAreaImage, 'checklistAreaId'>;

/** Gathers what the report of a checklist prints. */
@Injectable({ providedIn: 'root' })
export class ChecklistReportReader {
  private readonly user = inject(SignedInUser);
  private readonly users = inject(UsersService);
  private readonly checklists = inject(ChecklistService);
  private readonly areas = inject(ChecklistAreasToChecklistService);
  private readonly areaImages = inject(ChecklistImagesToChecklistAreaService);
  private readonly customers = inject(CustomerService);
  private readonly buildings = inject(CustomerBuildingService);
  private readonly images = inject(ImageService);
  private readonly pictures = inject(ReportPictures);
  private readonly modals = inject(ModalService);

  async read(checklist: ChecklistToReport): Promise<ChecklistReportData> {
    const { id: checklistId, customerId, customerBuildingId: id } = checklist;
    const showNotesImages = Number(checklist.showNotesImages) === 1;
    // These requests don't depend on each other and run together; one failure rejects the whole
    // read. The building is asked for only when the checklist has one, and the photo rows only
    // when they will be printed.
    const [tasks, areas, header, customer, building, datePref, rows] = await Promise.all([
      this.checklists.getAllTasks({ checklistId }),
      // As the checklist's own screen asks, whose answer is kept for offline use.
      this.areas.getChecklistAreasToChecklistByChecklistId({ checklistId, omitZeroTasks: true }),
      this.users.getUserInfoForReview({ userId: this.user.userId }),
      this.customers.getCompanyInfo({ customerId: customerId ?? '' }),
      id ? this.buildings.getBuildingById({ id }) : null,
      this.users.getTicketsDatePref(),
      showNotesImages ? this.areaImages.getImagesForChecklist({ checklistId }) : [],
    ]);
    // A second round, since the logo's key is in the header and the photos need their rows. Only
    // this round is covered by the dialog about images.
    const [logo, photos] = await this.orTell(
      Promise.all([this.pictures.getLogo(header.companyLogo), this.photosOf(rows)]),
    );
    // The address is the building's if there is one, else the customer's. The two names are set
    // after the spread, so they replace any fields of the same name from that record. A checklist
    // that isn't a result gets an empty completion date.
    return {
      checklist,
      completionDate: isResult(checklist) ? storedDay(checklist.displayDate, datePref) : '',
      company: companyOnReport(header, logo),
      place: placeOf({
        ...(building ?? customer),
        name: customer?.['name'],
        buildingName: building?.buildingname,
      }),
      areas: withTasksAndPhotos(areas, tasks, photos),
      showNotesImages,
    };
  }

  /** The same for readers without an account. */
  async readReview(review: ChecklistReviewCache): Promise<ChecklistReportData> {
    const { checklistData: checklist, userData, buildingData } = review;
    const showNotesImages = Number(review.notesAndImg) === 1;
    // An empty list means no photos are looked up, yet the logo still is.
    const rows = showNotesImages ? review.checklistImages : [];
    const [logo, found] = await this.orTell(
      Promise.all([
        this.pictures.getLogo(userData.companyLogo, true),
        this.pictures.byKey(rows, 'Checklists'),
      ]),
    );
    // Results are matched to rows by position, so the sort has to come after the map; sorting rows
    // in between would give photos to the wrong areas. A missing result becomes noPhoto, which
    // keeps its area and name.
    const photos = rows
      .map(({ checklistAreaId, name: imageName }, at) => ({
        ...(found[at] ?? noPhoto),
        checklistAreaId,
        imageName,
      }))
      .sort(byImageName);
    // The order of day and month comes from the cached header here, where read asks the users
    // service for it.
    const datePref = dateOrder(userData.inspectionsDatePref);
    return {
      checklist,
      completionDate: isResult(checklist) ? formatReviewDate(checklist.displayDate, datePref) : '',
      company: companyOnReport(userData, logo),
      place: buildingData && placeOf(buildingData),
      areas: withTasksAndPhotos(review.areaData, review.taskData, photos),
      showNotesImages,
    };
  }

  /** In the order of their rows. One that is found nowhere keeps its place. */
  private async photosOf(rows: readonly ChecklistAreaImage[]): Promise<AreaPhoto[]> {
    // Pictures are requested once per area: rows of areas 5, 5 and 7 lead to two calls, with two
    // rows and one.
    const areaIds = new Set(rows.map(({ checklistAreaId }) => checklistAreaId));
    const ofAreas = Array.from(areaIds, (areaId) => {
      const own = rows.filter(({ checklistAreaId }) => checklistAreaId === areaId);
      return this.images.getImageData(areaId, own, 'Checklists', { forReport: true });
    });
    const found = (await Promise.all(ofAreas)).flat();
    // Goes back over the rows, because the answers are grouped by area and may lack some images.
    // Each row takes the first picture whose imageId matches its id, or else noPhoto, so the
    // result is as long as rows and in the same order.
    return rows.map(({ id, checklistAreaId }) => {
      const { data, width = 0, height = 0 } = found.find(({ imageId }) => sameText(imageId, id)) ?? noPhoto;
      return { checklistAreaId, data, width, height };
    });
  }

  private async orTell<Pictures>(pictures: Promise<Pictures>): Promise<Pictures> {
    try {
      // The await has to stay inside the try; returning the bare promise would let a rejection
      // pass the catch, and no dialog would open.
      return await pictures;
    } catch (error) {
      this.modals.openErrorModal('Failed to generate Images for PDF');
      // Callers still fail, so no report is made with pictures left out by an error.
      throw error;
    }
  }
}

/**
 * Stands for a picture that wasn't found: null data, with sizes that are still numbers for the
 * layout.
 */
const noPhoto = { data: null, width: 0, height: 0 };

function placeOf(place: NonNullable<ChecklistReviewCache['buildingData']>): ReportPlace {
  return { ...place, cityStateZip: cityStateZip(place.city, place.state, place.zip) };
}

function withTasksAndPhotos(
  areas: readonly ShownChecklistArea[],
  tasks: readonly ChecklistTaskRow[],
  photos: readonly AreaPhoto[],
): ReportedArea[] {
  // Tasks are put in print order before they are joined. Photos arrive already ordered, by row
  // from photosOf and by image name from readReview. Tasks and photos refer to their area through
  // different fields, hence the two keys.
  const withTasks = joinRows(areas, 'tasks', byPrintOrder(tasks), 'checklistAreasToChecklistId');
  return joinRows(withTasks, 'photos', photos, 'checklistAreaId');
}
