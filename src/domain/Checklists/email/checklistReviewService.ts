import { inject, Injectable } from '@angular/core';
import { parseAnswer } from '@/common/Requests/answer';
import { IS_SECRET, WITHOUT_TOKEN } from '@/common/Requests/requestContext';
import { RequestFailure } from '@/common/Requests/requestFailure';
import { SitePages } from '@/common/Requests/sitePages';

/** For the reader of a checklist's review, who has no account. No screen uses it. */
@Injectable({ providedIn: 'root' })
export class ChecklistReviewService {
  private readonly pages = inject(SitePages);

  /** The review that a link leads to. The site verifies the link. Throws a `RequestFailure`. */
  async decodeLinkData(linkData: string, type: string): Promise<Record<string, unknown>> {
    const page = '/checklists/checklistReview/readOnlyChecklistReview.php';
    const flags = [WITHOUT_TOKEN, IS_SECRET];
    const review = parseAnswer(await this.pages.postJson(page, { linkData, type }, flags));
    if (!review) throw new RequestFailure('notAnAnswer', 200, 'Unexpected reply');
    return review;
  }
}
