import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { UIRouter } from '@uirouter/angular';
import { startApp } from '@/common/Account/testing/signedInApp';
import { AppEvents, type AppEventMap } from '@/common/Utils/appEvents';
import { MemberFrame } from '../memberFrame';

/** The phone app on its home screen, with a part of the frame on show and these states besides. */
export async function startFramed<T>(part: Type<T>, states: string[], inputs: object = {}) {
  TestBed.configureTestingModule({ providers: [MemberFrame] });
  const app = await startApp();
  const { stateRegistry } = TestBed.inject(UIRouter);
  for (const name of states) stateRegistry.register({ name, params: { id: null } });
  const fixture = TestBed.createComponent(part);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);

  const buttons = () => {
    fixture.detectChanges();
    return [...document.querySelectorAll('button')];
  };
  const nameOf = (button: Element) => button.getAttribute('aria-label') ?? button.textContent.trim();

  /** Taps a button by its name, and lets what follows without a server happen. */
  async function tap(name: string): Promise<void> {
    const button = buttons().find((each) => nameOf(each) === name);
    if (!button) throw new Error(`No button "${name}"`);
    button.click();
    await new Promise((resolve) => setTimeout(resolve));
  }

  return {
    ...app,
    fixture,
    frame: TestBed.inject(MemberFrame),
    tap,
    buttonNames: () => buttons().map(nameOf),
  };
}

/** The payloads of an event from now on. */
export function heard<K extends keyof AppEventMap>(name: K): AppEventMap[K][] {
  const payloads: AppEventMap[K][] = [];
  TestBed.inject(AppEvents).on(name, (payload) => payloads.push(payload));
  return payloads;
}
