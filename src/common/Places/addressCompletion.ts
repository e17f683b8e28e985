import {
  createFlexibleConnectedPositionStrategy,
  createOverlayRef,
  type OverlayRef,
} from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import { DestroyRef, Directive, ElementRef, inject, Injector, output, signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import {
  catchError,
  defaultIfEmpty,
  EMPTY,
  filter,
  fromEvent,
  type Observable,
  skip,
  Subscription,
  switchMap,
  takeUntil,
  timer,
} from 'rxjs';
import { NetworkService } from '@/common/Utils/networkService';
import type { PickedAddress } from './pickedAddress';
import { Places, type PlaceSuggestion } from './places';
import { SUGGESTION_SOURCE, SuggestionList, type SuggestionSource } from './suggestionList';

/** The map platform is paid by the question, so it is asked when the typing pauses and says something. */
const typingPause = 200;
const shortestText = 3;

let lists = 0;

/**
 * Suggests addresses while a street is typed: `<input svAddressCompletion (addressPicked)="fill($event)" />`
 * The form writes what was picked, the street too. While the map platform can't be reached it is a plain field.
 */
@Directive({
  selector: 'input[svAddressCompletion]',
  providers: [{ provide: SUGGESTION_SOURCE, useExisting: AddressCompletion }],
  host: {
    role: 'combobox',
    'aria-autocomplete': 'list',
    '[attr.aria-expanded]': 'suggestions().length > 0',
    '[attr.aria-controls]': 'suggestions().length ? listId : null',
    '[attr.aria-activedescendant]': 'active() < 0 ? null : listId + "-" + active()',
    '(input)': 'onInput()',
    '(keydown)': 'onKey($event)',
    '(blur)': 'onBlur($event)',
  },
})
export class AddressCompletion implements SuggestionSource {
  /** At the tap. The promise ends once the address is in the form, or won't come any more. */
  readonly suggestionPicked = output<Promise<void>>();
  readonly addressPicked = output<PickedAddress>();

  readonly listId = `svAddresses${++lists}`;
  readonly suggestions = signal<PlaceSuggestion[]>([]);
  readonly active = signal(-1);

  private readonly places = inject(Places);
  private readonly injector = inject(Injector);
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  /** Or a form would wait for an address that can't come. */
  private readonly signalLost = toObservable(inject(NetworkService).online).pipe(
    skip(1),
    filter((online) => !online),
  );
  private list?: OverlayRef;
  private search = Subscription.EMPTY;
  private picking = Subscription.EMPTY;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.close();
      this.picking.unsubscribe();
    });
  }

  pick(suggestion: PlaceSuggestion): void {
    // Only from the list: in a field that has the focus already, it would bring back a keypad that was put away.
    if (document.activeElement !== this.field) this.field.focus();
    this.close();
    // Without an answer the form gets what was on the list, in one field.
    const address = [suggestion.title, suggestion.area].filter(Boolean).join(', ');
    this.picking = quietly(this.places.addressOf(suggestion))
      .pipe(takeUntil(this.signalLost), defaultIfEmpty({ address, city: '', state: '', zip: '' }))
      .subscribe((found) => this.addressPicked.emit(found));
    this.suggestionPicked.emit(new Promise((end) => this.picking.add(end)));
  }

  protected onInput(): void {
    // A late answer would overwrite what is being typed now.
    this.picking.unsubscribe();
    this.search.unsubscribe();
    const text = this.field.value.trim();
    // The browser's autofill writes into fields that nobody is in.
    if (text.length < shortestText || document.activeElement !== this.field) return this.close();
    this.search = timer(typingPause)
      .pipe(switchMap(() => this.places.suggest(text)))
      .subscribe({ next: (found) => this.show(found), error: () => this.close() });
  }

  protected onKey(event: KeyboardEvent): void {
    const suggestions = this.suggestions();
    const active = this.active();
    if (!suggestions.length) return;
    if (event.key === 'ArrowDown') this.active.set((active + 1) % suggestions.length);
    else if (event.key === 'ArrowUp') this.active.set((active > 0 ? active : suggestions.length) - 1);
    else if (event.key === 'Enter' && active >= 0) this.pick(suggestions[active]);
    else if (event.key === 'Escape') this.close();
    else return;
    event.preventDefault();
    event.stopPropagation();
  }

  /** A screen reader moves the focus to a suggestion before it presses it. */
  protected onBlur({ relatedTarget }: FocusEvent): void {
    const next = relatedTarget as Node | null;
    if (next !== this.field && !this.list?.overlayElement.contains(next)) this.close();
  }

  protected close(): void {
    this.search.unsubscribe();
    this.suggestions.set([]);
    this.active.set(-1);
    const { list } = this;
    // First, since the list may lose the focus by going.
    this.list = undefined;
    list?.dispose();
  }

  private show(suggestions: PlaceSuggestion[]): void {
    if (!suggestions.length) return this.close();
    this.suggestions.set(suggestions);
    this.active.set(-1);
    this.list ??= this.openList();
  }

  private openList(): OverlayRef {
    const { injector, field } = this;
    const list = createOverlayRef(injector, {
      width: field.offsetWidth,
      positionStrategy: createFlexibleConnectedPositionStrategy(injector, field)
        .withPush(false)
        .withPositions([
          { originX: 'start', originY: 'bottom', overlayX: 'start', overlayY: 'top', offsetY: 4 },
          { originX: 'start', originY: 'top', overlayX: 'start', overlayY: 'bottom', offsetY: -4 },
        ]),
    });
    list.attach(new ComponentPortal(SuggestionList, null, injector));
    list.overlayElement.addEventListener('focusout', (event) => this.onBlur(event));
    // Screens scroll inside the frame, which the overlay doesn't notice by itself.
    fromEvent(document, 'scroll', { capture: true })
      .pipe(takeUntil(list.detachments()))
      .subscribe(() => list.updatePosition());
    return list;
  }
}

function quietly<T>(request: Observable<T>): Observable<T> {
  return request.pipe(catchError(() => EMPTY));
}
