import type { PluginListenerHandle } from '@capacitor/core';
import type { SitePage } from '../inAppBrowser';
import { sitePageFrame } from '../insideSitePage';
import { Listeners } from '../listeners';
import { isIphone } from '../platform';
import { sealScript } from './sealedScript';

/** Looks like the app's own header. */
const closeBar = { showArrow: true, title: 'Sparvik', toolbarColor: '#0a3d62' };

/** How long a page may take to answer a script, in milliseconds. */
const patience = 10_000;

/** How soon a new load starts that takes the place of another, in milliseconds. */
const replacement = 500;

/** A page of the web site in a web view of its own. */
export class PhonePage implements SitePage {
  private readonly loaded = new Listeners<string>();
  private readonly failed = new Listeners();
  private readonly closed = new Listeners();
  private readonly messages = new Listeners<unknown>();
  private readonly plugin = import('@capgo/capacitor-inappbrowser');
  private handles: PluginListenerHandle[] = [];
  private id?: string;
  private failure?: ReturnType<typeof setTimeout>;

  constructor(private url: string) {}

  async open(): Promise<void> {
    const { InAppBrowser, ToolBarType } = await this.plugin;
    let tellId!: (id: string) => void;
    const myId = new Promise<string>((resolve) => (tellId = resolve));
    /** Events can come before the call that opens the page returns; they wait until its id is known. */
    const ifMine =
      <E extends { id?: string }>(handle: (event: E) => void) =>
      (event: E) =>
        void myId.then((id) => (event.id ?? id) === id && handle(event));

    this.handles = await Promise.all([
      InAppBrowser.addListener(
        'urlChangeEvent',
        ifMine(({ url }) => (this.url = url)),
      ),
      InAppBrowser.addListener(
        'browserPageLoadStart',
        ifMine(() => this.forgetFailure()),
      ),
      InAppBrowser.addListener(
        'browserPageLoaded',
        ifMine(() => this.reportLoad()),
      ),
      InAppBrowser.addListener(
        'pageLoadError',
        ifMine(() => this.reportFailure()),
      ),
      InAppBrowser.addListener(
        'messageFromWebview',
        ifMine(({ detail }) => this.messages.emit(detail)),
      ),
      InAppBrowser.addListener(
        'closeEvent',
        ifMine(() => this.reportClose()),
      ),
    ]);
    const { id } = await InAppBrowser.openWebView({
      url: this.url,
      hidden: true,
      toolbarType: ToolBarType.BLANK,
      // An iPhone has no back control, and an error page or a PDF has no link that leads back to the app.
      ...(isIphone() && { ...closeBar, toolbarType: ToolBarType.COMPACT }),
      // On an iPhone this is what makes the page send the app's session cookie.
      useSharedDataStore: true,
    });
    this.id = id;
    tellId(id);
  }

  onLoad(callback: (url: string) => void) {
    return this.loaded.add(callback);
  }

  onLoadError(callback: () => void) {
    return this.failed.add(callback);
  }

  onClose(callback: () => void) {
    return this.closed.add(callback);
  }

  async run(script: string): Promise<unknown> {
    const { InAppBrowser } = await this.plugin;
    // The name stays when the page leads back to the app, and keeps the web site's copy of the app from starting.
    const named = `window.name = '${sitePageFrame}'; ${script}`;
    const sealed = await sealScript(named, new URL(this.url).origin);
    const id = this.openId();
    const answer = new Promise<unknown>((resolve, reject) => {
      const late = setTimeout(() => {
        stop();
        reject(new Error('The page did not answer'));
      }, patience);
      const stop = this.messages.add((message) => {
        void sealed.open(message).then((opened) => {
          if (!opened) return;
          clearTimeout(late);
          stop();
          resolve(opened.value);
        });
      });
    });
    const [value] = await Promise.all([answer, InAppBrowser.executeScript({ id, code: sealed.code })]);
    return value;
  }

  async show(): Promise<void> {
    const { InAppBrowser } = await this.plugin;
    await InAppBrowser.show({ id: this.openId() });
  }

  async close(): Promise<void> {
    const { InAppBrowser } = await this.plugin;
    const id = this.id;
    await this.forget(); // The plugin reports this closing too.
    if (id) await InAppBrowser.close({ id });
  }

  /** Without an id the plugin would take any page that is open. */
  private openId(): string {
    if (!this.id) throw new Error('The page is closed');
    return this.id;
  }

  private reportLoad(): void {
    // Android also finishes the page that says what went wrong.
    if (this.failure === undefined) this.loaded.emit(this.url);
  }

  /** An iPhone reports a failure, too, for a load that another one takes the place of. */
  private reportFailure(): void {
    this.forgetFailure();
    this.failure = setTimeout(() => this.failed.emit(), replacement);
  }

  private forgetFailure(): void {
    clearTimeout(this.failure);
    this.failure = undefined;
  }

  private reportClose(): void {
    void this.forget();
    this.closed.emit();
  }

  private async forget(): Promise<void> {
    this.forgetFailure();
    this.id = undefined;
    const handles = this.handles;
    this.handles = [];
    await Promise.all(handles.map((handle) => handle.remove()));
  }
}
