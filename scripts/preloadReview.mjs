import { readdirSync, readFileSync, writeFileSync } from 'node:fs';

/**
 * Has the page fetch the code of a mailed review beside the app's own, and not after it, which takes seconds on a slow
 * link. It is the first and only screen of the customer who opens it.
 */
export function preloadReview(folder) {
  const read = (file) => readFileSync(`${folder}/${file}`, 'utf8');
  const chunks = readdirSync(folder).filter((file) => /^chunk-.*\.js$/.test(file));
  const screen = chunks.find((file) => read(file).includes('sv-review-charts'));
  if (!screen) throw new Error('The build has no code of the review');
  const needed = new Set([screen]);
  // It also goes through what is added on the way.
  for (const file of needed)
    for (const [, imported] of read(file).matchAll(/(?:from|import)"\.\/(chunk-[^"]+)"/g))
      needed.add(imported);

  const script = `<script>
      if (location.hash.startsWith('#/member/review/'))
        for (const href of ${JSON.stringify([...needed])})
          document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href }));
    </script>`;
  const page = read('index.html').replace(/<base [^>]*>/, (base) => `${base}\n    ${script}`);
  writeFileSync(`${folder}/index.html`, page);
}
