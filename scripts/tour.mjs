// The tour of all screens, or with `npm run tour -- customers/ home` of the rows whose names begin so.
// `--pictures` saves screenshots of each on two phones and a desktop, with `--large` on a phone with large text.
import { run } from './steps.mjs';

const given = process.argv.slice(2);
const names = given.filter((argument) => !argument.startsWith('-'));
const own = { '--pictures': { TOUR_PICTURES: '1' }, '--large': { TOUR_LARGE_TEXT: '200' } };
const options = given.filter((argument) => argument.startsWith('-') && !own[argument]);
const choice = names.length ? ['--grep', ` (${names.join('|')})`] : [];
const env = Object.assign({ ...process.env }, ...given.map((argument) => own[argument]));

try {
  await run('npm', ['run', '--silent', 'e2e', '--', 'e2e/tour/tour.test.ts', ...choice, ...options], { env });
} catch {
  process.exit(1);
}
