import { effect, inject } from '@angular/core';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { msg } from '@/common/Utils/msg';
import { mayEmailInspection } from './inspectionRights';
import { InspectionScreenState } from './inspectionScreenState';

interface HeaderOptions {
  /** For a page below a tab: it has a title of its own, and no tab bar. */
  title?: () => string;
  /** A figure to show at the right, such as the score. */
  figure?: () => string;
}

/** Back, the inspection's number, and "Email" once it is completed. Call it in the constructor of a tab. */
export function fillInspectionHeader({ title, figure = () => '' }: HeaderOptions = {}): void {
  const frame = inject(MemberFrame);
  const state = inject(InspectionScreenState);
  frame.fill({ navigationDisplay: { displayBack: true }, tabSettings: { hideTabs: !!title } });
  effect(() => {
    const { inspectionNumber, inspectionStatus } = state.inspection();
    const mayEmail = inspectionStatus === 'Completed' && mayEmailInspection(state.user);
    const email = mayEmail ? { innerText: 'Email', click: () => state.emailInspection() } : undefined;
    const shown = figure() ? { innerText: figure(), click: undefined } : undefined;
    const none = { innerText: '', click: undefined };
    frame.fill({
      headerContent: { template: msg`${title?.() ?? inspectionNumber}` },
      menuOption: shown ?? email ?? none,
      secondaryMenuOption: (shown && email) ?? none,
    });
  });
}
