import { computed, inject, Injectable, signal, type WritableSignal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import {
  bottomMenuButtons,
  showsBottomMenu,
  type BottomMenuButtons,
  type BottomMenuKey,
  type Place,
} from './bottomMenu';
import { BottomMenuFigures } from './bottomMenuFigures';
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
  private readonly user = inject(SignedInUser).find();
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

  /** Whether the user may contact a supervisor, as the server last said. */
  readonly contactSupervisor = inject(BottomMenuFigures).contactSupervisor.asReadonly();
  private readonly place = signal<Place>({ state: '', fromButton: false });
  /** Name of the state on show. */
  readonly state = computed(() => this.place().state);
  private readonly resets = signal(0);
  /** Goes up with each new screen, also one of the same state. */
  readonly screenNumber = this.resets.asReadonly();
  private readonly shownByScreen = signal<Partial<Record<BottomMenuKey, boolean>>>({});

  readonly buttons = computed((): BottomMenuButtons => {
    const buttons = bottomMenuButtons(this.place(), this.user ?? {}, this.contactSupervisor());
    for (const [key, show] of Object.entries(this.shownByScreen())) buttons[key as BottomMenuKey].show = show;
    return buttons;
  });
  readonly showsBottomMenu = computed(
    () => this.bottomMenuSettings().showMenu && showsBottomMenu(this.place().state, this.buttons()),
  );

  /** Changes the fields named; the others keep their values. */
  fill(parts: { [K in keyof HeaderContract]?: Partial<HeaderContract[K]> }): void {
    for (const name of Object.keys(parts) as (keyof HeaderContract)[]) this.change(name, parts[name]);
  }

  /** Shows or hides bottom buttons until the next change of screen. */
  showButtons(show: Partial<Record<BottomMenuKey, boolean>>): void {
    this.shownByScreen.update((now) => ({ ...now, ...show }));
  }

  /** While another employee's schedule is on show, that employee takes the supervisor's place in the bar. */
  showEmployeeButton(show: boolean): void {
    this.shownByScreen.update(({ supervisor: _, ...now }) =>
      show ? { ...now, employees: true, supervisor: false } : { ...now, employees: false },
    );
  }

  /** For the member screen alone: forgets what the last screen said, since another one is about to start. */
  reset(place: Place): void {
    const empty = emptyHeader();
    for (const name of Object.keys(empty) as (keyof HeaderContract)[]) this.replace(name, empty[name]);
    this.headerContentModel.set('');
    this.shownByScreen.set({});
    this.place.set(place);
    this.resets.update((count) => count + 1);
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
