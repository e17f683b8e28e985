// `ng build` with any of its options. Every build for use goes through here, the one that the journeys test too.
import { preloadReview } from './preloadReview.mjs';
import { bin, run } from './steps.mjs';

// Code that several screens share is split into hundreds of small files, of which the first screen would need 57.
// With this setting Angular joins what is always loaded together, and the first screen needs 17. It's experimental:
// after an update of Angular, check that it still joins them (`npm run bench -- start`).
process.env.NG_BUILD_OPTIMIZE_CHUNKS = '1';

const options = process.argv.slice(2);
try {
  await run(bin('ng'), ['build', ...options]);
  // Any option may stand for another build: the sign-up, the gallery, or a phone's, which has its code at hand.
  if (!options.length) preloadReview('dist/app');
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
