const patience = 5000;

/**
 * Whether the server has another build of the app than the one in this page. Each build names its scripts after their
 * content, and takes the former ones away. A phone has its own files.
 */
export async function hasNewVersion(): Promise<boolean> {
  const script = document.querySelector('script[type="module"][src]')?.getAttribute('src');
  if (!script) return false;
  try {
    const reply = await fetch(document.baseURI, { cache: 'no-store', signal: AbortSignal.timeout(patience) });
    const page = await reply.text();
    // The page of a Wi-Fi or of the maintenance says nothing about the app.
    return page.includes('<sv-app') && !page.includes(script);
  } catch {
    return false;
  }
}
