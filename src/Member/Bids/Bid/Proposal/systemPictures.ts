import { inject, Injectable, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { highlightImage, systemPages } from '@/domain/Bids/Proposals/highlights';
import { isOne } from '@/domain/Bids/Proposals/flags';
import { UserPromoPreferenceService } from '@/domain/Bids/Proposals/userPromoPreferenceService';
import { firstRow } from '@/domain/Bids/replies';
import { siteroot } from '@/wiring/settings';

/** The pictures of the system pages, in their order. The user's own versions take the place of the standard ones. */
@Injectable()
export class SystemPictures {
  private readonly service = inject(UserPromoPreferenceService);
  private readonly user = inject(SignedInUser);

  readonly sources = signal<readonly string[]>(
    systemPages.map(({ file }) => siteroot + highlightImage(file)),
  );

  constructor() {
    // Without an answer the standard pages stay, as they do offline: the cache knows no pages of the web site.
    this.getCustomPromos().catch(() => undefined);
  }

  private async getCustomPromos(): Promise<void> {
    const { userId } = this.user;
    const pages = systemPages.map((page) => ('own' in page ? this.readOwn(page.own.promoType) : undefined));
    const preferences = firstRow(await this.service.getPromoPrefsByUser({ userId }));
    const own = await Promise.all(pages);
    const isReplaced = systemPages.map((page) => 'own' in page && isOne(preferences?.[page.own.preference]));
    this.sources.update((standard) => standard.map((source, at) => (isReplaced[at] && own[at]) || source));
  }

  private readOwn(promoType: string): Promise<string | undefined> {
    const form = new FormData();
    form.set('token', this.user.token ?? '');
    form.set('userId', this.user.userId);
    form.set('promoType', promoType);
    form.set('full', '1');
    return this.service.getCustomPromo(form).catch(() => undefined);
  }
}
