import { effect, inject } from '@angular/core';
import type { MenuOption } from '@/common/Frame/headerContract';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { msg } from '@/common/Utils/msg';
import { mayEmailInspection } from './inspectionRights';
import { InspectionScreenState } from './inspectionScreenState';

interface HeaderOptions {
  /** For a page below a tab: it has a title of its own, and neither tab bar nor "Email". */
  title?: () => string;
  /** At the right, before "Email". */
  option?: () => Partial<MenuOption> | undefined;
}

const none = { innerText: '', click: undefined };

/** Back, the inspection's number, and "Email" once it is completed. Call it in the constructor of a tab. */
export function fillInspectionHeader({ title, option = () => undefined }: HeaderOptions = {}): void {
  const frame = inject(MemberFrame);
  const state = inject(InspectionScreenState);
  frame.fill({ navigationDisplay: { displayBack: true }, tabSettings: { hideTabs: !!title } });
  effect(() => {
    const { inspectionNumber, inspectionStatus } = state.inspection();
    const mayEmail = !title && inspectionStatus === 'Completed' && mayEmailInspection(state.user);
    const email = mayEmail ? { innerText: 'Email', click: () => void state.emailInspection() } : undefined;
    const first = option();
    frame.fill({
      headerContent: { template: msg`${title?.() ?? inspectionNumber}` },
      menuOption: { ...none, ...(first ?? email) },
      secondaryMenuOption: { ...none, ...(first && email) },
    });
  });
}
