import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Icon } from '@/common/Widgets/icon/icon';
import { fileKind } from '@/wiring/fileTypes';
import { siteroot } from '@/wiring/settings';

/** The icon of an attachment, by its extension. An unknown kind keeps the space, so that names line up. */
@Component({
  selector: 'sv-file-icon',
  template: `
    @if (kind() === 'pdf') {
      <sv-icon name="picture_as_pdf" />
    } @else if (kind() === 'image') {
      <sv-icon name="image" />
    } @else if (kind()) {
      <img alt="" [src]="siteIcon()" />
    }
  `,
  styles: `
    :host {
      display: grid;
      flex: none;
      width: 24px;
    }

    img {
      width: 100%;
    }
  `,
  imports: [Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FileIcon {
  readonly fileName = input.required<string>();
  protected readonly kind = computed(() => fileKind(this.fileName()));
  protected readonly siteIcon = computed(() => `${siteroot}/images/fileIcons/${this.kind()}.png`);
}
