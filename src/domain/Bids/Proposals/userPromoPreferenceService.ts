import { inject, Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { SitePages } from '@/common/Requests/sitePages';
import { siteWord } from '@/domain/Email/siteWord';
import type { Numeric } from '../Records/wire';
import { systemPages } from './highlights';

const ownPages = systemPages.flatMap((page) => ('own' in page ? [page.own] : []));

/** Which of the system highlights the user has replaced. */
type PromoPrefs = Partial<Record<(typeof ownPages)[number]['preference'], Numeric | null>>;

/** The user's own versions of the system highlights. */
@Injectable({ providedIn: 'root' })
export class UserPromoPreferenceService extends Resource<PromoPrefs> {
  private readonly pages = inject(SitePages);

  constructor() {
    super(
      'Janitorial/UserPromoPrefs',
      ownPages.map(({ preference }) => preference),
    );
  }

  /** The first row counts. */
  readonly getPromoPrefsByUser = this.read<{ userId: string }, PromoPrefs[] | null>('getPromoPrefsByUser');

  /** The source of a page's picture. The form has the fields `token`, `userId`, `promoType` and `full`. */
  async getCustomPromo(requestParams: FormData): Promise<string> {
    const page = '/member/preferences/janitorial/getCustomPromo.php';
    return siteWord(await this.pages.postMultipart(page, requestParams));
  }
}
