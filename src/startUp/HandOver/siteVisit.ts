import type { SitePage } from '@/device/inAppBrowser';
import { siteroot } from '@/wiring/settings';
import { copyInScript, sharedValues, takeBack } from './sharedKeys';
import { destinationOf } from './siteAddress';

/**
 * How a visit ends: on an address of the app, by the user's closing the page, by a page that can't be shown, or
 * because the app has moved on beneath it: to a tapped alert, a link's bid, the login screen.
 */
export type VisitEnd = { screen: string } | 'closed' | 'failed' | 'overtaken';

/** Longest wait for the first page, which nobody can close while it is hidden. */
const loadTimeLimit = 30_000;

/** One visit to the web site, from the hidden first page to the address that leads back to the app. */
export class SiteVisit {
  private resolve!: (end: VisitEnd) => void;
  private readonly ended = new Promise<VisitEnd>((resolve) => (this.resolve = resolve));
  private isOver = false;
  private prepared?: Promise<void>;

  constructor(private readonly page: SitePage) {}

  async follow(): Promise<VisitEnd> {
    const timer = setTimeout(() => this.end('failed'), loadTimeLimit);
    const listening = [
      this.page.onLoad((address) => {
        clearTimeout(timer);
        this.arrive(address).catch(() => this.end('failed'));
      }),
      this.page.onLoadError(() => this.end('failed')),
      this.page.onClose(() => this.end('closed')),
    ];
    const end = await this.ended;
    clearTimeout(timer);
    for (const stop of listening) stop();
    return end;
  }

  end(end: VisitEnd): void {
    this.isOver = true;
    this.resolve(end);
  }

  private async arrive(address: string): Promise<void> {
    const destination = destinationOf(address, siteroot);
    if (destination.kind === 'elsewhere') return this.end('failed');
    if (destination.kind === 'site') return (this.prepared ??= this.prepare());
    // A page that was never given this user's keys may still hold another one's.
    const values = this.prepared ? await this.readStorage() : {};
    if (!this.isOver) takeBack(values, localStorage);
    this.end({ screen: destination.screen });
  }

  private readStorage(): Promise<Record<string, string>> {
    return this.page.run('return { ...localStorage }') as Promise<Record<string, string>>;
  }

  private async prepare(): Promise<void> {
    await this.page.run(copyInScript(sharedValues(localStorage)));
    await this.page.show();
  }
}
