import { sealScript } from './sealedScript';

describe('sealScript', () => {
  /** Runs the code as a page of that origin would, and gives what the page sent to the app. */
  async function runIn(origin: string, code: string): Promise<{ detail: unknown }[]> {
    const sent: { detail: unknown }[] = [];
    const page = { mobileApp: { postMessage: (message: { detail: unknown }) => sent.push(message) } };
    // The parameters hide the global `window` and `location`, so the code sees only this page. It
    // is an async call, so `return` gives its promise to wait for.
    await (new Function('window', 'location', `return ${code}`)(page, { origin }) as Promise<void>);
    return sent;
  }

  it('brings back what a script returns, readable for nobody else', async () => {
    const secret = { token: 'a.b.c', company: `O'Neil "Söhne" \\ 清掃` };
    // The remark would swallow the rest of the wrapper's line if no line break followed the
    // script.
    const script = await sealScript(`return ${JSON.stringify(secret)} // a remark`, 'https://site');
    const [message] = await runIn('https://site', script.code);
    expect(JSON.stringify(message)).not.toContain('a.b.c');
    expect(await script.open(message.detail)).toEqual({ value: secret });

    const other = await sealScript('return 1', 'https://site');
    // The message is well formed but locked with the first script's key, so decryption fails.
    expect(await other.open(message.detail)).toBeNull();
    expect(await other.open({ value: 'forged' })).toBeNull();
  });

  it('does not run in a page of another site', async () => {
    const script = await sealScript('window.reached = true; return 1', 'https://site');
    expect(await runIn('https://elsewhere', script.code)).toEqual([]);
  });
});
