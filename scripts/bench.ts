// All benchmarks, or with `npm run bench -- customers tickets` only those. Prints one table at the end.
import { readdirSync } from 'node:fs';
import { printAll } from '../bench/support/figures.ts';

const known = readdirSync('bench')
  .filter((file) => file.endsWith('.ts'))
  .map((file) => file.replace('.ts', ''));
const chosen = process.argv.slice(2);
const unknown = chosen.filter((name) => !known.includes(name));
if (unknown.length) {
  console.error(`No benchmark is called ${unknown.join(' or ')}. There are: ${known.join(', ')}`);
  process.exit(1);
}

const failed: string[] = [];
for (const name of chosen.length ? chosen : known) {
  console.log(`\n${name}…`);
  try {
    await import(`../bench/${name}.ts`);
  } catch (error) {
    console.error(error);
    failed.push(name);
  }
}
printAll();
if (failed.length) console.error(`\nFailed: ${failed.join(', ')}`);
process.exit(failed.length ? 1 : 0);
