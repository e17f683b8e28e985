// `ng build` with any of its options. Every build for use goes through here, the one that the journeys test too.
import { bin, run } from './steps.mjs';

// Code that several screens share is split into hundreds of small files, of which the first screen would need 57.
// With this setting Angular joins what is always loaded together, and the first screen needs 17. It's experimental:
// after an update of Angular, check that it still joins them (`npm run bench -- start`).
process.env.NG_BUILD_OPTIMIZE_CHUNKS = '1';

try {
  await run(bin('ng'), ['build', ...process.argv.slice(2)]);
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
