import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  model,
  type OnInit,
  viewChild,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { Icon } from '../icon/icon';

/** In ms, so that a list isn't fetched or filtered again for every letter. */
const debounceTime = 750;

/**
 * The search box above a list. While it is in use the list has the whole screen: header and tabs go, and the screen
 * hides its filters: `<sv-list-search [(search)]="search" [(isSearching)]="isSearching" />`
 */
@Component({
  selector: 'sv-list-search',
  templateUrl: './listSearch.html',
  styleUrl: './listSearch.scss',
  imports: [Icon, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ListSearch implements OnInit {
  /** The typed text without blanks around it, debounced; Enter applies it at once. */
  readonly search = model('');
  readonly isSearching = model(false);
  /** For a screen that is left by its header's buttons, as by "Save". */
  readonly keepsHeader = input(false, { transform: booleanAttribute });

  private readonly frame = inject(MemberFrame);
  private readonly box = viewChild.required<ElementRef<HTMLInputElement>>('box');
  protected readonly text = linkedSignal(() => this.search());
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  /** A list that is opened again with its search text goes on searching. */
  ngOnInit(): void {
    if (this.search()) this.start();
  }

  protected start(): void {
    this.isSearching.set(true);
    this.showFrame({ around: false });
  }

  protected type(text: string): void {
    this.text.set(text);
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.apply(), debounceTime);
  }

  protected apply(): void {
    clearTimeout(this.timer);
    const typed = this.text();
    this.search.set(typed.trim());
    // The field keeps the blank behind a word, where the next one is typed.
    this.text.set(typed);
  }

  protected clear(): void {
    this.text.set('');
    this.apply();
    this.box().nativeElement.focus();
  }

  protected cancel(): void {
    this.text.set('');
    this.apply();
    this.isSearching.set(false);
    this.showFrame({ around: true });
  }

  private showFrame({ around }: { around: boolean }): void {
    if (this.keepsHeader()) return;
    this.frame.fill({ menuSettings: { display: around }, tabSettings: { hideTabs: !around } });
  }
}
