import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { IS_SECRET, WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { RequestFailure, toFailure } from '@/common/Requests/requestFailure';
import type { Id } from '@/common/Requests/resource';
import { isWebPage, SitePages } from '@/common/Requests/sitePages';
import { parseJson } from '@/common/Utils/parseJson';
import { EmployeeService } from '@/domain/Employees/employeeService';
import { toDataUrl } from './toDataUrl';

export type ImageType =
  | 'Logo'
  | 'Employees'
  | 'Customers'
  | 'CustomerBuildings'
  | 'Tickets'
  | 'Inspections'
  | 'Inspects'
  | 'Checklists'
  | 'eSignature';

export interface ImageRequest {
  imageType: ImageType;
  /** The account's user id. */
  userId: Id;
  imageName: string | null;
  /** The record that the picture belongs to, for types whose names repeat. */
  itemId?: Id;
  /** The name is a signer's. */
  isSignature?: true;
  /** For pages that people open without an account: the server gives them logos only. */
  skipToken?: boolean;
}

export interface MeasuredImage {
  /** Bare base64 text. */
  data: string;
  width: number;
  height: number;
}

/** What the look-ups give instead of a picture. Others compare with them, so they stay paths below the site root. */
export const defaultLogo = '/images/myAccount/generic_logo_2.png';
export const defaultPhoto = '/images/employees/person_symbol_ready_cccccc.png';
export const fileNotFound = 'FILE_NOT_FOUND';

/** Says that the server has no such picture. A text and no Error, since callers keep it in the picture's place. */
export const imageNotFound = '404';

/** Pictures that the server keeps, ready to be shown or put into a PDF. */
@Injectable({ providedIn: 'root' })
export class ImageViewService {
  private readonly pages = inject(SitePages);
  private readonly user = inject(SignedInUser);
  private readonly users = inject(UsersService);
  private readonly employees = inject(EmployeeService);

  /** A data URL, or the picture with its size. Rejects as `pictureIn` does. */
  getImage(request: ImageRequest & { getDimensions: true }): Promise<MeasuredImage>;
  getImage(request: ImageRequest): Promise<string>;
  async getImage(request: ImageRequest & { getDimensions?: true }): Promise<string | MeasuredImage> {
    const reply = this.ask(request);
    return request.getDimensions ? pictureIn(reply, measuredIn) : pictureIn(reply, toDataUrl);
  }

  /** The logo of a company; with the number that an e-mail recorded, the one of that time. */
  async getCompanyLogoImageForUser(userId: Id, archiveNum?: Id | null): Promise<string> {
    const { logo, logoNum } = await this.users.getUserCompanyInfo({ userId: String(userId) });
    if (!logo && archiveNum == null) return defaultLogo;
    const imageName = isArchived(archiveNum, logoNum) ? `archive/${userId}-${archiveNum}` : logo;
    return this.getImage({ userId, imageType: 'Logo', imageName }).catch(() => fileNotFound);
  }

  /** The photo of an employee; with the number that an e-mail recorded, the one of that time. */
  async getEmployeePhotoImageForUserAccess(userAccessId: Id, archiveNum?: Id | null): Promise<string> {
    const employee = await this.employees.getEmployeeByUserAccessId({ userAccessId: String(userAccessId) });
    if (!employee) throw new RequestFailure('refused', 404, 'No employee has this login');
    const { id, userId, hasPhoto, photoNum } = employee;
    if (Number(hasPhoto) !== 1 && archiveNum == null) return defaultPhoto;
    const imageName = isArchived(archiveNum, photoNum) ? `archive/${id}-${archiveNum}` : id;
    return this.getImage({ userId, imageType: 'Employees', imageName }).catch(() => fileNotFound);
  }

  private ask({ skipToken, ...request }: ImageRequest): Promise<string> {
    const token = skipToken ? null : this.user.token;
    const body = { skipToken: skipToken ? true : null, token, ...request };
    return this.pages.postJson('/images/getImage.php', body, [skipToken ? WITHOUT_TOKEN : IS_SECRET]);
  }
}

/**
 * Reads the reply of an image page. Rejects with `imageNotFound` when the server has no such picture: it refuses for
 * good, or answers with something else. Any other failure may pass, and the picture may be there.
 */
export async function pictureIn<P>(
  asked: Promise<string>,
  read: (reply: string) => P | undefined,
): Promise<P> {
  const reply = await asked.catch((error: unknown) => {
    throw toFailure(error).isFinal ? imageNotFound : error;
  });
  const picture = read(reply);
  if (picture) return picture;
  throw isWebPage(reply) ? new RequestFailure('notAnAnswer', 200, 'Unexpected reply', reply) : imageNotFound;
}

/** Throws on an answer that is cut off. */
export function measuredIn(reply: string): MeasuredImage | undefined {
  const image = reply.trimStart().startsWith('{') ? (parseJson(reply) as MeasuredImage) : undefined;
  return image?.data ? image : undefined;
}

/** For reports alone, which would look complete without the picture. A gallery would wait twice as long for nothing. */
export async function tryTwice<P>(fetch: () => Promise<P>): Promise<P> {
  try {
    return await fetch();
  } catch (error) {
    if (error === imageNotFound) throw error;
    return fetch();
  }
}

/** The same, with null for a picture that the server doesn't have. */
export function findPicture<P>(fetch: () => Promise<P>): Promise<P | null> {
  return tryTwice(fetch).catch((error: unknown) => {
    if (error !== imageNotFound) throw error;
    return null;
  });
}

/** Whether the picture with this number has been replaced; the present one has the number it will be kept under. */
function isArchived(archiveNum: Id | null | undefined, currentNum: Id | null): boolean {
  return archiveNum != null && currentNum != null && Number(archiveNum) < Number(currentNum);
}
