import { basename, dirname } from 'node:path';
import type { Page } from '@playwright/test';
import Database from 'better-sqlite3';
import { test as base } from './app.ts';
import { WebView } from './webView.ts';

type Options = Record<string, never>;
type Plugins = Record<string, Record<string, (options: Options) => unknown>>;

interface Bridge {
  callSystem(plugin: string, method: string, options: unknown): Promise<unknown>;
  deliver(event: string, data: unknown): void;
}

const nothing = () => undefined;

/** A failure that the plugin names by its code. */
class PluginError extends Error {
  constructor(readonly code: string) {
    super(code);
  }
}

const locationOff = 'OS-PLUG-GLOC-0007';

/**
 * Plays the native side of the plugins, so that the app takes the roads that it takes on a phone: through
 * `device/phone/` and the plugins' own scripts. Keychain, files and databases outlive a restart of the app, as they do there.
 */
export class PhoneSystem {
  readonly keychain = new Map<string, string>();
  readonly webView: WebView;
  /** Every call that the app has made, as "Plugin.method", with what it gave. */
  readonly calls: [string, unknown][] = [];
  allowsNotices = true;
  /** What Android's camera gives. Unless a test says otherwise, it stays open. */
  camera: () => Promise<{ base64String: string }> = () => new Promise(nothing);
  /** The phone's own switch for all apps. */
  isLocationOn = true;
  /** What the user allows this app to know, and where the phone is, or the code of the plugin's failure. */
  allowedLocation: 'precise' | 'approximate' = 'precise';
  position: { latitude: number; longitude: number; accuracy: number } | string = 'OS-PLUG-GLOC-0010';

  private readonly databases = new Map<string, Database.Database>();
  private readonly files = new Map<string, string>();
  private connectionType = 'wifi';
  /** What has started the app waits for its listener. */
  private readonly waiting = new Map<string, unknown>();

  constructor(
    private readonly page: Page,
    private readonly site: string,
  ) {
    this.webView = new WebView(page.context(), (event, data) =>
      this.raise(`CapgoInAppBrowser.${event}`, data),
    );
  }

  async install(platform: 'android' | 'ios'): Promise<void> {
    const plugins = this.plugins();
    await this.page.exposeFunction('callSystem', (plugin: string, method: string, options: Options) => {
      if (method === 'addListener') return this.deliverWaiting(`${plugin}.${options['eventName']}`);
      this.calls.push([`${plugin}.${method}`, options]);
      try {
        return plugins[plugin][method](options);
      } catch (error) {
        // Of an error, only its message would get into the page.
        if (error instanceof PluginError) return { pluginErrorCode: error.code };
        throw error;
      }
    });
    const headers = Object.entries(plugins).map(([name, methods]) => ({
      name,
      methods: [
        ...Object.keys(methods).map((name) => ({ name, rtype: 'promise' })),
        ...['addListener', 'removeListener'].map((name) => ({ name, rtype: 'callback' })),
      ],
    }));
    await this.page.addInitScript(installBridge, { platform, headers });
  }

  /** Starts the app anew, by its icon or by the event given. */
  async startApp(by?: { event: string; data: unknown }): Promise<void> {
    await this.page.goto('about:blank');
    if (by) this.waiting.set(by.event, by.data);
    await this.page.goto(`${this.site}/Mobile/`);
  }

  async raise(event: string, data?: unknown): Promise<void> {
    await this.page.evaluate(([event, data]) => (window as unknown as Bridge).deliver(event, data), [
      event,
      data,
    ] as const);
  }

  /** The app's own files stay within reach. */
  async setConnected(isConnected: boolean): Promise<void> {
    this.connectionType = isConnected ? 'wifi' : 'none';
    this.webView.isConnected = isConnected;
    const server = /^(?!.*\/Mobile\/)/;
    if (isConnected) await this.page.unroute(server);
    else await this.page.route(server, (route) => route.abort());
    await this.raise('Network.networkStatusChange', { connectionType: this.connectionType });
  }

  callsOf(name: string): unknown[] {
    return this.calls.filter(([called]) => called === name).map(([, options]) => options);
  }

  private async deliverWaiting(event: string): Promise<void> {
    const data = this.waiting.get(event);
    if (this.waiting.delete(event)) await this.raise(event, data);
  }

  private database(name: string): Database.Database {
    if (!this.databases.has(name)) this.databases.set(name, new Database(':memory:'));
    return this.databases.get(name)!;
  }

  private plugins(): Plugins {
    const { keychain, files } = this;
    const exec =
      (sql: string) =>
      ({ database }: Options) =>
        void this.database(database).exec(sql);
    return {
      App: { minimizeApp: nothing, getInfo: () => ({ version: '1.0' }) },
      AppUpdate: { getAppUpdateInfo: () => ({ updateAvailability: 1 }) },
      Badge: { set: nothing },
      Haptics: { vibrate: nothing },
      Camera: { getPhoto: () => this.camera() },
      Filesystem: {
        mkdir: nothing,
        rmdir: nothing,
        readdir: ({ path }) => ({
          files: [...files.keys()]
            .filter((file) => dirname(file) === path)
            .map((file) => ({ name: basename(file) })),
        }),
        readFile: ({ path }) =>
          files.has(path) ? { data: files.get(path) } : Promise.reject(new Error('No file')),
        writeFile: ({ path, data }) => void files.set(path, data),
        deleteFile: ({ path }) => void files.delete(path),
      },
      Geolocation: {
        checkPermissions: () => {
          if (!this.isLocationOn) throw new PluginError(locationOff);
          return {
            location: this.allowedLocation === 'precise' ? 'granted' : 'denied',
            coarseLocation: 'granted',
          };
        },
        getCurrentPosition: () => {
          if (!this.isLocationOn) throw new PluginError(locationOff);
          if (typeof this.position === 'string') throw new PluginError(this.position);
          return { timestamp: Date.now(), coords: this.position };
        },
      },
      NativeSettings: { open: () => ({ status: true }) },
      Network: { getStatus: () => ({ connectionType: this.connectionType }) },
      PushNotifications: {
        createChannel: nothing,
        requestPermissions: () => ({ receive: this.allowsNotices ? 'granted' : 'denied' }),
        register: () => this.raise('PushNotifications.registration', { value: 'this-phone' }),
      },
      SecureStorage: {
        internalGetItem: ({ prefixedKey }) => ({ data: keychain.get(prefixedKey) ?? null }),
        internalSetItem: ({ prefixedKey, data }) => void keychain.set(prefixedKey, data),
        internalRemoveItem: ({ prefixedKey }) => ({ success: keychain.delete(prefixedKey) }),
      },
      CapacitorSQLite: {
        checkConnectionsConsistency: () => ({ result: true }),
        createConnection: nothing,
        closeConnection: nothing,
        open: nothing,
        beginTransaction: exec('begin'),
        commitTransaction: exec('commit'),
        rollbackTransaction: exec('rollback'),
        query: ({ database, statement, values }) => ({
          values: this.database(database).prepare(statement).all(values),
        }),
        run: ({ database, statement, values }) => {
          const { changes, lastInsertRowid } = this.database(database).prepare(statement).run(values);
          return { changes: { changes, lastId: lastInsertRowid } };
        },
      },
      CapgoInAppBrowser: {
        openWebView: ({ url }) => this.webView.open(url),
        executeScript: ({ code }) => this.webView.run(code),
        show: () => this.webView.show(),
        close: () => this.webView.close(),
      },
    };
  }
}

/** Runs in the page before the app, and gives it what a phone's web view gives. */
function installBridge({ platform, headers }: { platform: string; headers: unknown }): void {
  const { callSystem } = window as unknown as Bridge;
  const listeners = new Map<string, { event: string; callback: (data: unknown) => void }>();
  const nativeCallback = (plugin: string, method: string, options: Options, callback: () => void) => {
    if (method === 'removeListener') return listeners.delete(options['callbackId']);
    const id = String(Math.random());
    listeners.set(id, { event: `${plugin}.${options['eventName']}`, callback });
    void callSystem(plugin, method, options);
    return id;
  };
  const nativePromise: Bridge['callSystem'] = async (...call) => {
    const answer = (await callSystem(...call)) as { pluginErrorCode?: string } | undefined;
    if (!answer?.pluginErrorCode) return answer;
    throw Object.assign(new Error(answer.pluginErrorCode), { code: answer.pluginErrorCode });
  };
  const deliver: Bridge['deliver'] = (event, data) => {
    for (const listener of [...listeners.values()]) if (listener.event === event) listener.callback(data);
  };
  Object.assign(window, {
    ...(platform === 'ios' ? { webkit: { messageHandlers: { bridge: {} } } } : { androidBridge: {} }),
    Capacitor: { PluginHeaders: headers, nativePromise, nativeCallback },
    deliver,
  });
}

/** Journeys on an Android phone; after `test.use(iPhone)`, on an iPhone. */
export const test = base.extend<{ system: PhoneSystem }>({
  system: [
    async ({ phone, userAgent }, use) => {
      const system = new PhoneSystem(phone.page, phone.site.url);
      await system.install(userAgent === iPhone.userAgent ? 'ios' : 'android');
      await use(system);
      await system.webView.end();
    },
    { auto: true },
  ],
});

export const iPhone = { userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X)' };
