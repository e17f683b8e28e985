import { basename, dirname } from 'node:path';
import Database from 'better-sqlite3';
import type { PackageNotes } from '../../scripts/phonePage.ts';
import { test as base, type Phone } from './app.ts';
import { appOrigin, NativeBridge, PluginError, type Options, type Plugins } from './nativeBridge.ts';
import { NativeHttp } from './nativeHttp.ts';
import { WebView } from './webView.ts';

const nothing = () => undefined;

const locationOff = 'OS-PLUG-GLOC-0007';
const fileMissing = 'OS-PLUG-FILE-0008';

/**
 * Plays the native side of the plugins, so that the app takes the roads that it takes on a phone: through
 * `device/phone/` and the plugins' own scripts. Keychain, files and databases outlive a restart of the app, as they do there.
 */
export class PhoneSystem {
  readonly keychain = new Map<string, string>();
  readonly webView: WebView;
  /** What the build has noted in the app's page. A change counts from the next start. */
  readonly notes: PackageNotes;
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
  private readonly http: NativeHttp;
  private readonly bridge: NativeBridge;

  constructor(private readonly phone: Phone) {
    const { page, requests, site } = phone;
    this.notes = { siteRoot: site.url, androidPush: true };
    this.webView = new WebView(page.context(), (event, data) =>
      this.raise(`CapgoInAppBrowser.${event}`, data),
    );
    this.http = new NativeHttp(page.context().request, requests);
    this.bridge = new NativeBridge(page, this.http, this.plugins(), this.notes);
  }

  async install(platform: 'android' | 'ios'): Promise<void> {
    this.phone.address = `${appOrigin}/`;
    await this.bridge.install(platform);
  }

  /** Starts the app anew, by its icon or by the event given. */
  startApp(by?: { event: string; data: unknown }): Promise<void> {
    return this.bridge.start(by);
  }

  raise(event: string, data?: unknown): Promise<void> {
    return this.bridge.raise(event, data);
  }

  /** The app's own files stay within reach. */
  async setConnected(isConnected: boolean): Promise<void> {
    const { page } = this.phone;
    this.connectionType = isConnected ? 'wifi' : 'none';
    this.webView.isConnected = this.http.isConnected = isConnected;
    const elsewhere = new RegExp(`^(?!${appOrigin}/)`);
    if (isConnected) await page.unroute(elsewhere);
    else await page.route(elsewhere, (route) => route.abort());
    await this.raise('Network.networkStatusChange', { connectionType: this.connectionType });
  }

  /** Every call that the app has made, as "Plugin.method", with what it gave. */
  get calls(): [string, unknown][] {
    return this.bridge.calls;
  }

  callsOf(name: string): unknown[] {
    return this.calls.filter(([called]) => called === name).map(([, options]) => options);
  }

  private database(name: string): Database.Database {
    if (!this.databases.has(name)) this.databases.set(name, new Database(':memory:'));
    return this.databases.get(name)!;
  }

  private plugins(): Plugins {
    const { keychain, files } = this;
    const filesIn = (folder: string) => [...files.keys()].filter((file) => dirname(file) === folder);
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
        rmdir: ({ path }) => filesIn(path).forEach((file) => files.delete(file)),
        readdir: ({ path }) => ({ files: filesIn(path).map((file) => ({ name: basename(file) })) }),
        readFile: ({ path }) => {
          if (!files.has(path)) throw new PluginError(fileMissing);
          return { data: files.get(path) };
        },
        writeFile: ({ path, data }) => void files.set(path, data),
        deleteFile: ({ path }) => {
          if (!files.delete(path)) throw new PluginError(fileMissing);
        },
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
      LocationAccuracy: {
        granted: () => ({ accuracy: this.allowedLocation === 'precise' ? 'full' : 'reduced' }),
      },
      NativeSettings: { open: () => ({ status: true }) },
      Network: { getStatus: () => ({ connectionType: this.connectionType }) },
      PushNotifications: {
        createChannel: nothing,
        requestPermissions: () => ({ receive: this.allowsNotices ? 'granted' : 'denied' }),
        register: () => this.raise('PushNotifications.registration', { value: 'this-phone' }),
      },
      SystemBars: { setStyle: nothing },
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

/** Journeys on an Android phone; after `test.use(iPhone)`, on an iPhone. */
export const test = base.extend<{ system: PhoneSystem }>({
  system: [
    async ({ phone, userAgent }, use) => {
      const system = new PhoneSystem(phone);
      await system.install(userAgent === iPhone.userAgent ? 'ios' : 'android');
      await use(system);
      await system.webView.end();
    },
    { auto: true },
  ],
});

export const iPhone = { userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X)' };
