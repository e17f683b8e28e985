import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page, Route } from '@playwright/test';
import { packagedPage, type PackageNotes } from '../../scripts/phonePage.ts';
import type { NativeHttp, NativeRequest } from './nativeHttp.ts';

export type Options = Record<string, never>;
export type Plugins = Record<string, Record<string, (options: Options) => unknown>>;

interface Call {
  callbackId: string;
  pluginId: string;
  methodName: string;
  options: Options;
}

interface InPage {
  callSystem(call: Call): Promise<object | undefined>;
  Capacitor: { fromNative(result: object): void };
}

/** Where Android serves the files of the packaged app. */
export const appOrigin = 'https://localhost';
const readsPath = '/_capacitor_http_interceptor_';

/** A failure that the plugin names by its code. */
export class PluginError extends Error {
  constructor(readonly code: string) {
    super(code);
  }
}

/**
 * A phone's web view as Capacitor sets it up: the files of the packaged app at an origin of their own, and
 * Capacitor's script in the page, whose messages are answered here instead of in the phone.
 */
export class NativeBridge {
  /** Every call that the app has made, as "Plugin.method", with what it gave. */
  readonly calls: [string, unknown][] = [];
  /** Ids of the listeners in the page, with their events. */
  private readonly listeners = new Map<string, string>();
  /** What has started the app waits for its listener. */
  private readonly waiting = new Map<string, unknown>();

  constructor(
    private readonly page: Page,
    private readonly http: NativeHttp,
    private readonly plugins: Plugins,
    private readonly notes: PackageNotes,
  ) {}

  async install(platform: 'android' | 'ios'): Promise<void> {
    await this.page.exposeFunction('callSystem', (call: Call) => this.answer(call));
    await this.page.route(`${appOrigin}/**`, (route) => this.serve(route));
    const headers = Object.entries({ ...this.plugins, CapacitorHttp: { request: true } }).map(
      ([name, methods]) => ({
        name,
        methods: [
          ...Object.keys(methods).map((name) => ({ name, rtype: 'promise' })),
          ...['addListener', 'removeListener'].map((name) => ({ name, rtype: 'callback' })),
        ],
      }),
    );
    const script = readFileSync(
      `node_modules/@capacitor/${bridgeScripts[platform]}/native-bridge.js`,
      'utf8',
    );
    await this.page.addInitScript(`if (location.origin === '${appOrigin}') {
      (${prepareWebView.toString()})('${platform}', '${appOrigin}');
      ${script}
      Capacitor.PluginHeaders = ${JSON.stringify(headers)};
    }`);
  }

  /** Starts the app anew, by its icon or by the event given. */
  async start(by?: { event: string; data: unknown }): Promise<void> {
    await this.page.goto('about:blank');
    this.listeners.clear();
    if (by) this.waiting.set(by.event, by.data);
    await this.page.goto(`${appOrigin}/`);
  }

  async raise(event: string, data?: unknown): Promise<void> {
    const ids = [...this.listeners].filter(([, heard]) => heard === event).map(([id]) => id);
    await this.page.evaluate(
      ([ids, data]) => {
        const { Capacitor } = window as unknown as InPage;
        for (const callbackId of ids) Capacitor.fromNative({ callbackId, success: true, save: true, data });
      },
      [ids, data] as const,
    );
  }

  private async answer({ callbackId, pluginId, methodName, options }: Call): Promise<object | undefined> {
    if (methodName === 'addListener') return this.listen(callbackId, `${pluginId}.${options['eventName']}`);
    if (methodName === 'removeListener') return void this.listeners.delete(options['callbackId']);
    try {
      const data = await this.run(pluginId, methodName, options);
      return { callbackId, success: true, data };
    } catch (error) {
      const { message, code } = error as PluginError;
      return { callbackId, success: false, error: { message, code } };
    }
  }

  private run(plugin: string, method: string, options: Options): unknown {
    if (plugin === 'CapacitorHttp') return this.http.request(options as unknown as NativeRequest);
    this.calls.push([`${plugin}.${method}`, options]);
    return this.plugins[plugin][method](options);
  }

  private async listen(callbackId: string, event: string): Promise<undefined> {
    this.listeners.set(callbackId, event);
    const data = this.waiting.get(event);
    if (this.waiting.delete(event)) await this.raise(event, data);
  }

  private async serve(route: Route): Promise<void> {
    const { pathname } = new URL(route.request().url());
    if (pathname === readsPath) return this.http.forward(route);
    if (pathname !== '/') return route.fulfill({ path: join('dist/app', pathname) });
    const page = packagedPage(readFileSync('dist/app/index.html', 'utf8'), this.notes);
    return route.fulfill({ contentType: 'text/html', body: page });
  }
}

const bridgeScripts = {
  android: 'android/capacitor/src/main/assets',
  ios: 'ios/Capacitor/Capacitor/assets',
};

/** Runs in the page, before Capacitor's script, which finds there what the phone's own side has prepared. */
function prepareWebView(platform: string, origin: string): void {
  const page = window as unknown as InPage;
  const postMessage = (message: string | Call) => {
    const call = typeof message === 'string' ? (JSON.parse(message) as Call) : message;
    if (call.pluginId === 'Console') return;
    void page.callSystem(call).then((result) => result && page.Capacitor.fromNative(result));
  };
  Object.assign(window, {
    WEBVIEW_SERVER_URL: origin,
    Capacitor: { DEBUG: false, isLoggingEnabled: false, Plugins: {} },
    ...(platform === 'ios'
      ? {
          webkit: { messageHandlers: { bridge: { postMessage } } },
          CapacitorNativeConfig: { httpEnabled: true },
        }
      : { androidBridge: { postMessage }, CapacitorHttpAndroidInterface: { isEnabled: () => true } }),
  });
}
