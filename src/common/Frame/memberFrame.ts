import { Injectable, signal, type WritableSignal } from '@angular/core';
import { emptyHeader, type HeaderContract } from './headerContract';

type Parts = { [K in keyof HeaderContract]: WritableSignal<HeaderContract[K]> };

/**
 * The frame around a signed-in screen, as screens see it. A screen says what it wants when it starts:
 * `frame.fill({ headerContent: { template: 'Customers' }, navigationDisplay: { displayNav: true } })`.
 * The frame clears everything after each change of screen, before the new screen starts.
 * Provided by the member screen, so that it lives and dies with it.
 */
@Injectable()
export class MemberFrame implements Parts {
  private readonly start = emptyHeader();

  readonly navigationDisplay = signal(this.start.navigationDisplay);
  readonly headerContent = signal(this.start.headerContent);
  readonly menuOption = signal(this.start.menuOption);
  readonly secondaryMenuOption = signal(this.start.secondaryMenuOption);
  readonly menuSettings = signal(this.start.menuSettings);
  readonly tabSettings = signal(this.start.tabSettings);
  readonly bottomMenuSettings = signal(this.start.bottomMenuSettings);
  /** Text of an input-type header. Apart from the rest, so that typing rebuilds nothing. */
  readonly headerContentModel = signal('');

  /** Changes the fields named; the others keep their values. */
  fill(parts: { [K in keyof HeaderContract]?: Partial<HeaderContract[K]> }): void {
    for (const name of Object.keys(parts) as (keyof HeaderContract)[]) this.change(name, parts[name]);
  }

  reset(): void {
    const empty = emptyHeader();
    for (const name of Object.keys(empty) as (keyof HeaderContract)[]) this.replace(name, empty[name]);
    this.headerContentModel.set('');
  }

  private change<K extends keyof HeaderContract>(
    name: K,
    fields: Partial<HeaderContract[K]> | undefined,
  ): void {
    const part = this[name] as WritableSignal<HeaderContract[K]>;
    part.update((now) => ({ ...now, ...fields }));
  }

  private replace<K extends keyof HeaderContract>(name: K, value: HeaderContract[K]): void {
    (this[name] as WritableSignal<HeaderContract[K]>).set(value);
  }
}
