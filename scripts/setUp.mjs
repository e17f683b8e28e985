// Installs what is missing, so that `npm start` and `npm test` work in a fresh clone. Uses nothing but Node
// itself, since it runs before there is a node_modules folder.
import { execFileSync, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';

const stamp = 'node_modules/.installed';
const wanted = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex');

function isInstalled() {
  return existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted;
}

function run(command, args) {
  execFileSync(command, args, { stdio: 'inherit' });
}

export function findChromium() {
  const names = [process.env.CHROMIUM, 'chromium', 'chromium-browser', 'google-chrome'].filter(Boolean);
  return names.find((name) => spawnSync(name, ['--version']).status === 0);
}

if (!isInstalled()) {
  console.log('Installing packages (first run, a few minutes)…');
  // Without the warnings of packages that ask for Node 22: what is used of them runs on 20.
  run('npm', ['ci', '--no-fund', '--no-audit', '--loglevel=error']);
  writeFileSync(stamp, wanted);
}

if (process.argv.includes('--browser') && !findChromium()) {
  console.log('Installing Chromium for the browser journeys…');
  const isRoot = process.getuid?.() === 0;
  const apt = (...args) => run(isRoot ? 'apt-get' : 'sudo', isRoot ? args : ['apt-get', ...args]);
  try {
    apt('update', '-qq');
    apt('install', '-y', '-qq', 'chromium');
  } catch {
    console.error('Please install Chromium, or name yours with CHROMIUM=/path/to/chromium.');
    process.exit(1);
  }
}
