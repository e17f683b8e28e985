import { inject, Injectable } from '@angular/core';
import type { HttpContextToken } from '@angular/common/http';
import { SignedInUser } from '@/common/Account/signedInUser';
import { parseAnswer } from '@/common/Requests/answer';
import { IS_SECRET, WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { RequestFailure } from '@/common/Requests/requestFailure';
import type { Id } from '@/common/Requests/resource';
import { SitePages } from '@/common/Requests/sitePages';
import type { InspectionReviewCache } from './inspectionReview';

const folder = '/inspections/inspectionReview';

/** The record that the web site keeps of a reviewed inspection. All three throw a `RequestFailure`. */
@Injectable({ providedIn: 'root' })
export class InspectionReviewService {
  private readonly pages = inject(SitePages);
  private readonly user = inject(SignedInUser);

  /** As it is now. */
  accessCacheForView(inspectionId: Id): Promise<InspectionReviewCache> {
    const { userId, token } = this.user;
    return this.ask('accessInspectionReview.php', { inspectionId, userId, token }, [IS_SECRET]);
  }

  /** As an e-mail was sent about it. */
  readCacheForViewFromEmail(
    inspectionId: Id,
    emailId: Id,
    userId: Id,
    token: string | undefined,
  ): Promise<InspectionReviewCache> {
    return this.ask('readOnlyInspectionReview.php', { inspectionId, emailId, userId, token }, [IS_SECRET]);
  }

  /** The same for the customer who follows the e-mail's link and has no account. The site verifies the link. */
  decodeLinkData(linkData: string, type: 'performanceReview'): Promise<InspectionReviewCache> {
    const flags = [WITHOUT_TOKEN, IS_SECRET];
    return this.ask('readOnlyInspectionReview.php', { linkData, type }, flags);
  }

  private async ask(
    page: string,
    body: object,
    flags: HttpContextToken<boolean>[],
  ): Promise<InspectionReviewCache> {
    const text = await this.pages.postJson(`${folder}/${page}`, body, flags);
    const answer = parseAnswer(text);
    // Some pages of the site answer with the record itself.
    const record = (answer?.['data'] ?? answer) as InspectionReviewCache | undefined;
    if (!record?.inspectionData) throw new RequestFailure('notAnAnswer', 200, 'Unexpected reply');
    return record;
  }
}
