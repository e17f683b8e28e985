/*
 * Takes a signature from the pad, or shows the one already saved for the signer named in the
 * route. Whether one is saved is read from the shared signatures, so writing the new signature
 * there is what switches the screen over. The header follows: Save appears once something is
 * drawn, and Cancel gives way to the back button when a signature exists. In the mobile app the
 * screen is held in landscape until the component is destroyed.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { BrowserService } from '@/common/Utils/browserService';
import { Field } from '@/common/Widgets/field/field';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { SignaturePad } from '@/common/Widgets/signaturePad/signaturePad';
import { ScreenOrientationLock } from '@/device/screenOrientationLock';
import type { SignerType } from '@/domain/Inspections/inspectionSignaturesService';
import { SignatureStore } from '@/domain/Inspections/signatures/signatureStore';
import { InspectionScreenState } from '../inspectionScreenState';
import { signedAtText } from './signedAtText';

/** One signer's signature: to draw, or as it was saved. */
@Component({
  selector: 'sv-inspection-sign-entry',
  templateUrl: './inspectionSignEntry.html',
  styleUrl: './inspectionSignEntry.scss',
  imports: [Field, FormsModule, MatButton, PageState, SignaturePad],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InspectionSignEntryController {
  protected readonly state = inject(InspectionScreenState);
  private readonly store = inject(SignatureStore);
  private readonly saving = inject(ScreenSave);
  private readonly frame = inject(MemberFrame);
  private readonly history = inject(HistoryService);

  /**
   * The cast checks nothing at run time. The value is used as the key into the signatures and as
   * the header's template.
   */
  private readonly signer = inject(UIRouterGlobals).params['selectedSigType'] as SignerType;
  private readonly pad = viewChild(SignaturePad);
  protected readonly name = signal('');
  /**
   * Undefined both for a signer who hasn't signed and while the signatures have no value.
   */
  protected readonly saved = computed(() => this.state.signatures.value()?.[this.signer]);
  protected readonly signedAt = computed(() => {
    const signature = this.saved();
    return signature && signedAtText(signature.time, this.state.info.value()?.timezonePref);
  });

  constructor() {
    this.frame.fill({
      headerContent: { template: this.signer },
      tabSettings: { hideTabs: true },
      menuSettings: { customHeight: 48 },
      navigationDisplay: { innerText: 'Cancel', click: () => this.history.goBack() },
    });
    // Covers both cases: a signature that was there or loads later, and one just saved on this
    // screen.
    effect(() => {
      if (this.saved()) this.showBack();
    });
    // Called straight from the constructor, because holdLying itself uses inject.
    if (inject(BrowserService).isMobileApp()) this.holdLying();
  }

  /**
   * Also called after saving, with isEmpty true, to take the Save button away.
   */
  protected offerSave({ isEmpty }: { isEmpty: boolean }): void {
    const save = { innerText: 'Save', click: () => this.saveSignature() };
    this.frame.fill({ menuOption: isEmpty ? { innerText: '', click: undefined } : save });
  }

  protected clear(): void {
    // The pad exists only while the template renders it, so this may be called only from a view
    // that shows it.
    this.pad()!.clear();
  }

  private saveSignature(): Promise<void> {
    const { signer: type } = this;
    // Image, name and time are taken once, before the write begins, so the store and the shared
    // state get the same values.
    const image = this.pad()!.image();
    const signature = { name: this.name().trim(), time: new Date().toISOString(), image };
    const { name, time } = signature;
    const inspectionId = this.state.inspection().id;
    return this.saving.run({
      write: () => this.store.sign({ inspectionId, type, name, time }, image),
      // Runs as the step after the write and replaces only this signer's entry. It works even if
      // there were no signatures yet, as spreading undefined adds nothing.
      afterWrite: () => this.state.signatures.value.update((all) => ({ ...all, [type]: signature })),
      update: () => this.offerSave({ isEmpty: true }),
      failureText: 'The signature could not be saved. Please try again.',
    });
  }

  private showBack(): void {
    this.frame.fill({ navigationDisplay: { innerText: '', click: undefined, displayBack: true } });
  }

  /** A signature needs the longer side. */
  private holdLying(): void {
    // The lock comes as a promise of its own release function. If the screen is destroyed before
    // the promise settles, the release still follows as soon as it does.
    const released = inject(ScreenOrientationLock).lock('landscape');
    inject(DestroyRef).onDestroy(() => void released.then((release) => release()));
  }
}
