// Every check, one after the other; the first failure ends it.
import { bin, run } from './steps.mjs';

/**
 * Each row is a heading, a command and its arguments, and the loop runs the rows in this order.
 */
const steps = [
  ['Types of the app', bin('ngc'), ['-p', 'tsconfig.test.json', '--noEmit']],
  ['Types of the server', bin('tsc'), ['-p', 'server']],
  ['Lint', 'npm', ['run', '--silent', 'lint']],
  ['Format', bin('prettier'), ['--check', '--log-level=warn', '.']],
  ['Unit tests of the app', 'npm', ['run', '--silent', 'unit']],
  ['Unit tests of the server', 'npm', ['run', '--silent', 'unit:server']],
  ['Build', 'npm', ['run', '--silent', 'build']],
  ['Build of the widget gallery', 'npm', ['run', '--silent', 'build:gallery']],
  ['Browser journeys', 'npm', ['run', '--silent', 'e2e']],
];

for (const [name, command, args] of steps) {
  const started = Date.now();
  console.log(`\n── ${name}`);
  // `run` rejects when the command can't start or ends with a code other than 0. Exiting with 1
  // here skips the later rows and makes the whole script count as failed for its caller.
  try {
    await run(command, args);
  } catch (error) {
    console.error(`\n${name}: ${error.message}`);
    process.exit(1);
  }
  // Rounded to whole seconds, so a check of 400 ms shows as 0 s.
  console.log(`── ${name}: passed in ${((Date.now() - started) / 1000).toFixed(0)} s`);
}
