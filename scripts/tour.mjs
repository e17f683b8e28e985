// The tour of all screens, or with `npm run tour -- customers/ home` of the rows whose names begin so.
// `--pictures` saves a screenshot of each.
import { run } from './steps.mjs';

const given = process.argv.slice(2);
const names = given.filter((argument) => !argument.startsWith('-'));
const options = given.filter((argument) => argument.startsWith('-') && argument !== '--pictures');
const choice = names.length ? ['--grep', ` (${names.join('|')})`] : [];
const env = { ...process.env, ...(given.includes('--pictures') && { TOUR_PICTURES: 'tour-pictures' }) };

try {
  await run('npm', ['run', '--silent', 'e2e', '--', 'e2e/tour/tour.test.ts', ...choice, ...options], { env });
} catch {
  process.exit(1);
}
