import { ChangeDetectionStrategy, Component, effect, inject, Injector, input, signal } from '@angular/core';
import type { ReviewCompany } from '@/domain/Inspections/review/inspectionReview';

/**
 * The company's logo, for readers without an account too. Without one, or when it can't be had, there is nothing. Until it
 * is there it has its room already, or the page would move under a finger.
 */
@Component({
  selector: 'sv-company-logo',
  template: `
    @if (source(); as logo) {
      <img [src]="logo" alt="" />
    }
  `,
  styles: `
    :host {
      display: block;
    }

    :host(.awaited) {
      height: calc(72px + var(--sv-space-2));
    }

    img {
      margin: 0 0 var(--sv-space-2) auto;
      max-width: 100%;
      max-height: 72px;
      object-fit: contain;
    }
  `,
  host: { '[class.awaited]': 'company().companyLogo && !isMissing()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CompanyLogo {
  readonly company = input.required<Pick<ReviewCompany, 'userId' | 'companyLogo'>>();
  protected readonly source = signal('');
  protected readonly isMissing = signal(false);
  private readonly injector = inject(Injector);

  constructor() {
    effect(() => {
      const { userId, companyLogo } = this.company();
      if (companyLogo) this.load(userId, companyLogo).catch(() => this.isMissing.set(true));
    });
  }

  /** Its code comes after the page's, which doesn't wait for the logo. */
  private async load(userId: string, imageName: string): Promise<void> {
    const { ImageViewService } = await import('@/domain/Images/imageViewService');
    const logo = { userId, itemId: userId, imageType: 'Logo', imageName, skipToken: true } as const;
    this.source.set(await this.injector.get(ImageViewService).getImage(logo));
  }
}
