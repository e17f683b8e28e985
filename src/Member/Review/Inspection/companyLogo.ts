import { ChangeDetectionStrategy, Component, effect, inject, input, signal } from '@angular/core';
import { ImageViewService } from '@/domain/Images/imageViewService';
import type { ReviewCompany } from '@/domain/Inspections/review/inspectionReview';

/** The company's logo, for readers without an account too. Without one, or when it can't be had, there is nothing. */
@Component({
  selector: 'sv-company-logo',
  template: `
    @if (source(); as logo) {
      <img [src]="logo" alt="" />
    }
  `,
  styles: `
    img {
      margin: 0 0 var(--sv-space-2) auto;
      max-width: 100%;
      max-height: 72px;
      object-fit: contain;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CompanyLogo {
  readonly company = input.required<Pick<ReviewCompany, 'userId' | 'companyLogo'>>();
  protected readonly source = signal('');

  constructor() {
    const images = inject(ImageViewService);
    effect(() => {
      const { userId, companyLogo } = this.company();
      if (!companyLogo) return;
      const logo = { userId, itemId: userId, imageType: 'Logo', imageName: companyLogo } as const;
      images.getImage({ ...logo, skipToken: true }).then(
        (image) => this.source.set(image),
        () => undefined,
      );
    });
  }
}
