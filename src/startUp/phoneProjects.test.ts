/*
 * Reads the native projects as plain text and compares them with the values that the TypeScript
 * code uses, since no compiler checks the two against each other. The paths are relative, so the
 * tests must run from the root of the repository.
 */
import { bidOfLink } from '@/domain/Bids/Opening/pendingBid';
import { alertChannel } from './pushAlerts';

const { readFileSync } = process.getBuiltinModule('node:fs');
const android = (file: string) => readFileSync(`android/app/src/main/${file}`, 'utf8');
const ios = (file: string) => readFileSync(`ios/App/App/${file}`, 'utf8');

const manifest = android('AndroidManifest.xml');
const stringOf = (name: string) => android('res/values/strings.xml').match(`name="${name}">(.*?)<`)?.[1];
/**
 * Takes the first string after the key, whether it stands alone or in an array, as the URL schemes
 * do.
 */
const infoOf = (key: string) =>
  ios('Info.plist').match(`<key>${key}</key>\\s*(?:<array>\\s*)?<string>(.*?)<`)?.[1];

/** A system ends an app that asks for what its project doesn't declare, or refuses without asking the user. */
describe('the projects for Android and iOS declare what the app uses:', () => {
  // The scheme found in each project is put into a link that the app's own parser must understand.
  it.each([
    [
      'Android',
      manifest.includes('android:scheme="@string/custom_url_scheme"') && stringOf('custom_url_scheme'),
    ],
    ['iOS', infoOf('CFBundleURLSchemes')],
  ])('links of its scheme on %s', (_, scheme) => expect(bidOfLink(`${scheme}://?bidId=42`)).toBe('42'));

  // Android uses this channel for notices that arrive while the app isn't running, so both names
  // must agree.
  it('the channel of its notifications', () =>
    expect(stringOf('default_notification_channel_id')).toBe(alertChannel.id));

  it.each(['INTERNET', 'ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION'])('%s on Android', (permission) =>
    expect(manifest).toContain(`<uses-permission android:name="android.permission.${permission}" />`),
  );

  it.each([
    'NSCameraUsageDescription',
    'NSPhotoLibraryUsageDescription',
    'NSPhotoLibraryAddUsageDescription',
    'NSLocationWhenInUseUsageDescription',
    'NSLocationAlwaysAndWhenInUseUsageDescription',
  ])('%s on iOS, in every language of the app', (key) => {
    const texts = [
      infoOf(key),
      ...['es', 'fr'].map((at) => ios(`${at}.lproj/InfoPlist.strings`).match(`${key} = "(.+)";`)?.[1]),
    ];
    // Three different texts are needed: a missing one is filtered out and an untranslated copy
    // counts once, so either leaves fewer than 3.
    expect(new Set(texts.filter(Boolean)).size).toBe(3);
  });

  // The names in Swift are matched with the text of their caller, so renaming the plugin or its
  // method on one side alone fails here.
  it('the plugin by which iOS tells how exact a place the user allows', () => {
    const plugin = ios('MainViewController.swift');
    const caller = readFileSync('src/device/phone/devicePosition.ts', 'utf8');
    expect(caller).toContain(`'${plugin.match(/jsName = "(.+)"/)?.[1]}'`);
    expect(caller).toContain(`{ ${plugin.match(/CAPPluginMethod\(name: "(.+?)"/)?.[1]}(): `);
    expect(ios('SceneDelegate.swift')).toContain('MainViewController()');
    // Xcode compiles a Swift file only if the project lists it among its sources.
    const project = readFileSync('ios/App/App.xcodeproj/project.pbxproj', 'utf8');
    expect(project).toContain('MainViewController.swift in Sources */,');
  });

  // Capacitor learns the outcome of a registration only from these two notifications, which the
  // app delegate has to post.
  it('the way by which iOS tells a push registration', () => {
    expect(ios('App.entitlements')).toContain('aps-environment');
    const delegate = ios('AppDelegate.swift');
    for (const event of ['DidRegister', 'DidFailToRegister'])
      expect(delegate).toContain(`.capacitor${event}ForRemoteNotifications`);
  });
});
