/** What the app can't learn from its own address on a phone. `src/wiring/settings.ts` reads it from index.html. */
export interface PackageNotes {
  siteRoot: string;
  androidPush: boolean;
}

/** The web site's copy of the app lies in a folder of the site; on a phone it is the root of its own origin. */
export function packagedPage(html: string, { siteRoot, androidPush }: PackageNotes): string {
  const head = `<base href="/" />
    <meta name="site-root" content="${siteRoot}" />
    <meta name="android-push" content="${androidPush ? 'yes' : 'no'}" />`;
  const page = html.replace(/<base href="[^"]*"( \/)?>/, head);
  if (page === html) throw new Error('index.html has no base address to replace');
  return page;
}
