import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ModalService } from '@/common/Dialogs/modalService';

@Component({
  selector: 'sv-login',
  template:
    '<button matButton="filled" (click)="modals.openOkCancelModal(\'Hello <b>there</b>\')">Sign In</button>',
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginController {
  protected readonly modals = inject(ModalService);
}
