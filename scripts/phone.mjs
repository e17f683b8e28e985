// Builds the app for phones and copies it into the projects for Android and iOS. src/device/README.md has the settings.
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { packagedPage } from './phonePage.ts';
import { run } from './steps.mjs';

/** Hosts and keys of outside services. Without one of them the web site answers in that service's place. */
const services = [
  'SECONDARY_API',
  'MAP_KEY',
  'MAP_TILES',
  'MAP_TILES_KEY',
  'COUNTRY_BY_IP',
  'EMAIL_VERIFIER',
  'EMAIL_VERIFIER_KEY',
  'ACCOUNTING_API',
  'ACCOUNTING_SANDBOX',
];

function readSiteRoot() {
  const given = process.env.SITE_ROOT ?? '';
  const url = URL.canParse(given) ? new URL(given) : null;
  if (url && /^https?:$/.test(url.protocol)) return (url.origin + url.pathname).replace(/\/+$/, '');
  console.error(
    `${given ? `SITE_ROOT is no web address: ${given}` : 'The phone app needs the address of its web site.'}\n` +
      'Give it like this: SITE_ROOT=https://www.example.com npm run phone',
  );
  process.exit(1);
}

async function build(siteRoot, androidPush) {
  const given = services.filter((name) => process.env[name]);
  const defines = given.flatMap((name) => ['--define', `${name}=${JSON.stringify(process.env[name])}`]);
  await run('node', ['scripts/build.mjs', '--configuration', 'production,phone', ...defines]);
  const page = 'dist/phone/index.html';
  writeFileSync(page, packagedPage(readFileSync(page, 'utf8'), { siteRoot, androidPush }));
}

/** Gradle reads package.json itself; Xcode only reads files of its own kind. */
function writeIosVersion() {
  const { version } = JSON.parse(readFileSync('package.json', 'utf8'));
  writeFileSync(
    'ios/version.xcconfig',
    `MARKETING_VERSION = ${version}\nCURRENT_PROJECT_VERSION = ${version}\n`,
  );
}

/** Capacitor's commands want Node 22, the rest of the project works with 20. */
async function sync() {
  const capacitor = ['node_modules/@capacitor/cli/bin/capacitor', 'sync'];
  const isNew = Number.parseInt(process.versions.node, 10) >= 22;
  if (isNew) await run(process.execPath, capacitor);
  else await run('npx', ['--yes', '--package=node@22', '--', 'node', ...capacitor]);
}

const siteRoot = readSiteRoot();
const androidPush = existsSync('android/app/google-services.json');
try {
  await build(siteRoot, androidPush);
  writeIosVersion();
  await sync();
} catch (error) {
  console.error(error.message);
  process.exit(1);
}

const missing = services.filter((name) => !process.env[name]);
if (missing.length) console.log(`\nNot set, so ${siteRoot} has to answer for them: ${missing.join(', ')}`);
if (!androidPush)
  console.log('No push notifications on Android: android/app/google-services.json is missing.');
if (siteRoot.startsWith('http:')) console.log('An address with http: works in debug builds only.');
console.log('\nReady. Open android/ in Android Studio, or ios/App/App.xcodeproj in Xcode.');
