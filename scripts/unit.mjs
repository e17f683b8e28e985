// The app's unit tests: all of them, or with `npm run unit -- <file or folder>…` only those. Then only what they
// import is compiled, which is quicker and isn't stopped by a half-written file elsewhere.
import { existsSync, mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { bin, run } from './steps.mjs';

const paths = process.argv.slice(2).filter((argument) => !argument.startsWith('-'));
const options = process.argv.slice(2).filter((argument) => argument.startsWith('-'));

/** A source file stands for the test beside it. */
function testsAt(path) {
  const isFolder = existsSync(path) && statSync(path).isDirectory();
  const files = isFolder
    ? readdirSync(path, { recursive: true }).map((name) => join(path, name))
    : [path.replace(/(\.test)?(\.ts)?$/, '.test.ts')];
  const tests = files.filter((file) => file.endsWith('.test.ts') && existsSync(file));
  if (!tests.length) throw new Error(`No tests at ${path}`);
  return tests;
}

function onlyThese(tests) {
  const tsConfig = `out-tsc/tsconfig.unit.${process.pid}.json`;
  const files = [...tests, 'src/testing/setUp.ts'].map((file) => resolve(file));
  mkdirSync('out-tsc', { recursive: true });
  writeFileSync(
    tsConfig,
    JSON.stringify({ extends: '../tsconfig.test.json', files, include: ['../src/**/*.d.ts'] }),
  );
  process.on('exit', () => rmSync(tsConfig));
  return [`--ts-config=${tsConfig}`, ...tests.map((test) => `--include=${test}`)];
}

try {
  const choice = paths.length ? onlyThese(paths.flatMap(testsAt)) : [];
  await run(bin('ng'), ['test', '--watch=false', ...choice, ...options]);
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
