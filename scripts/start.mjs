// Builds the app and serves it with the stand-in server. `--watch` rebuilds and restarts on every save,
// `--no-build` serves what was built before.
import { spawn } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { bin, run } from './steps.mjs';

const port = process.env.PORT ?? '8080';
const watch = process.argv.includes('--watch');
const build = !process.argv.includes('--no-build');

if (watch) {
  for (const configuration of ['development', 'development,signUp']) {
    // Without hashes in the names of its files, the app wouldn't start offline (`public/appFilesWorker.js`).
    const options = ['--watch', '--output-hashing', 'all', '--configuration', configuration];
    spawn(bin('ng'), ['build', ...options], { stdio: 'inherit' });
  }
} else if (build) await run('npm', ['run', '--silent', 'build']);

const main = 'server/main.ts';
const server = spawn(bin('tsx'), watch ? ['watch', '--clear-screen=false', main] : [main], {
  stdio: ['inherit', 'pipe', 'inherit'],
  env: { DEMO_ZONE: new Intl.DateTimeFormat().resolvedOptions().timeZone, ...process.env, PORT: port },
});
server.on('exit', (code) => process.exit(code ?? 0));
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => server.kill(signal));

server.stdout.on('data', (chunk) => {
  const text = String(chunk);
  process.stdout.write(text.replace(/^listening .*\n/m, ''));
  if (/^listening /m.test(text)) announce();
});

function announce() {
  const site = `http://localhost:${port}/Mobile/`;
  console.log(`\n${watch ? 'Ready when it is built' : 'Ready'}: ${site}`);
  console.log(`As the phone app: ${site}#/login?app=Y`);
  console.log(`Sign-up: http://localhost:${port}/SignUp/\n`);
  const signIns = 'server/demo/signIns.json';
  if (!existsSync(signIns)) return;
  console.log('Demo sign-ins:');
  for (const { username, password, who } of JSON.parse(readFileSync(signIns, 'utf8'))) {
    console.log(`  ${username.padEnd(10)} ${password.padEnd(12)} ${who}`);
  }
}
