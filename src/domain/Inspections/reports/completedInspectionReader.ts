/*
 * Gathers the data for a completed inspection's report in two rounds. The first asks for the
 * records together: inspection, areas, company, building and, if wanted, the lists of photos and
 * signatures. The second fetches the pictures, and has to wait because the first tells which logo,
 * items and signers there are. What comes back is then shaped into one object, with dates in the
 * company's order and addresses joined into one line. A failure in either round rejects the whole
 * read, so no half-filled report is returned.
 */
import { inject, Injectable } from '@angular/core';
import { dateOrder } from '@/common/Account/Preferences/dateOrder';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { cityStateZip } from '@/common/Filters/cityStateZip';
import type { Id } from '@/common/Requests/resource';
import { storedDay } from '@/common/Time/storedDay';
import { sameText } from '@/common/Utils/sameText';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { logged } from '@/domain/Images/logged';
import { ReportPictures } from '@/domain/Images/reportPictures';
import { InspectionService, type ReportedArea } from '../inspectionService';
import { InspectionSignaturesService } from '../inspectionSignaturesService';
import { InspectionInspectImageService } from '../ratingServices';
import type { ItemImage } from '../rating';
import { signaturesIn } from '../signatures/signature';
import { SignatureImageService } from '../signatures/signatureImageService';
import { hasPhotos, notesAndImgMask, type CompletedInspection } from './completedInspectionLayout';
import { signersOf } from './signatureBlocks';

/** Reads from the server what the report of an inspection is made of. */
@Injectable({ providedIn: 'root' })
export class CompletedInspectionReader {
  private readonly user = inject(SignedInUser);
  private readonly inspections = inject(InspectionService);
  private readonly users = inject(UsersService);
  private readonly buildings = inject(CustomerBuildingService);
  private readonly images = inject(InspectionInspectImageService);
  private readonly signatures = inject(InspectionSignaturesService);
  private readonly signatureImages = inject(SignatureImageService);
  private readonly pictures = inject(ReportPictures);

  async read(id: Id, notesAndImg: number): Promise<CompletedInspection> {
    const { inspection, completedPDFData, company, building, images, signed } = await this.query(
      String(id),
      notesAndImg,
    ).catch(logged('Error: Failed to query information needed for Completed PDF'));
    // When signatures weren't asked for, signed is null and passes through Promise.all as it is,
    // so no picture of them is requested and signers ends up undefined.
    const [photos, logo, signatures] = await Promise.all([
      this.pictures.ofItems(itemsWithPhotos(Object.values(completedPDFData), images)),
      this.pictures.getLogo(company.companyLogo),
      signed && this.signatureImages.getImagesForReport(signaturesIn(signed), String(id)),
    ]).catch(logged('Error: Failed to get images needed for Completed PDF'));

    // One order serves both the review date and the dates beside the signatures, so the two can't
    // differ within a report. The preference may be missing, in which case dateOrder gets
    // undefined.
    const order = dateOrder(company.inspectionsDatePref?.toLowerCase());
    const { companyCity, companyState, companyZip } = company;
    // The building can be null, as in the tests. Its three address parts are then undefined, and
    // spreading null below adds no fields, so buildingData still exists with its joined line.
    const { buildingCity, buildingState, buildingZip } = building ?? {};
    return {
      inspectionData: { ...inspection, reviewDate: storedDay(inspection.statusDate, order) },
      userData: { ...company, companyCityStateZip: cityStateZip(companyCity, companyState, companyZip) },
      buildingData: {
        ...building,
        buildingCityStateZip: cityStateZip(buildingCity, buildingState, buildingZip),
      },
      completedPDFData,
      notesAndImg,
      photos,
      logo,
      signers: signatures ? signersOf(signatures, order) : undefined,
    };
  }

  private async query(inspectionId: string, notesAndImg: number) {
    const asked = { inspectionId };
    const [inspection, completedPDFData, company, building, images, signed] = await Promise.all([
      this.inspections.getInspectionById(this.inspections.keyOf(inspectionId)),
      this.inspections.getDataForCompletedInspectionPDF(asked),
      this.users.getUserInfoForReview({ userId: this.user.userId }),
      this.buildings.getCustomerBuildingForReview(asked),
      notesAndImg & notesAndImgMask.photos ? this.images.getImagesByInspectionId(asked) : [],
      notesAndImg & notesAndImgMask.signatures ? this.signatures.getSignatureByInspectionId(asked) : null,
    ]);
    // Thrown inside query, so it takes the same logged path as a failed request. It comes after
    // Promise.all, once the other answers are in.
    if (!inspection) throw new Error(`No inspection ${inspectionId}`);
    return { inspection, completedPDFData, company, building, images, signed };
  }
}

/**
 * Pairs items with their images through inspectToItemId. An item that is marked as having photos
 * but matches no image is dropped, so rows is never empty. With the tests' data, item 12 and the
 * image whose inspectToItemId is '12' give one entry, { id: '12', rows: [that image] }.
 */
function itemsWithPhotos(areas: readonly ReportedArea[], images: readonly ItemImage[]) {
  return areas
    .flatMap(({ inspects }) => inspects.flatMap(({ items }) => items))
    .filter(hasPhotos)
    .map(({ id }) => ({ id, rows: images.filter((image) => sameText(image.inspectToItemId, id)) }))
    .filter(({ rows }) => rows.length);
}
