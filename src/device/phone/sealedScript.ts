/**
 * The in-app browser gives nothing back from a script, so the answer travels as a message of the page. The plugin
 * writes every message into the phone's log, and a page could send any message it likes. So the answer is locked
 * with a key that only the script knows.
 */
export interface SealedScript {
  code: string;
  /** What the script returned, or null when the message is no answer of it. */
  open(message: unknown): Promise<{ value: unknown } | null>;
}

interface Sealed {
  iv: string;
  text: string;
}

export async function sealScript(script: string, origin: string): Promise<SealedScript> {
  const algorithm = { name: 'AES-GCM', length: 256 };
  const key = await crypto.subtle.generateKey(algorithm, true, ['encrypt', 'decrypt']);
  const exported = JSON.stringify(await crypto.subtle.exportKey('jwk', key));

  const code = `(async () => {
    if (location.origin !== ${JSON.stringify(origin)}) return;
    const answer = await (async () => { ${script}\n })();
    const key = await crypto.subtle.importKey('jwk', ${exported}, 'AES-GCM', false, ['encrypt']);
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const plain = new TextEncoder().encode(JSON.stringify({ value: answer ?? null }));
    const sealed = new Uint8Array(await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, plain));
    const text = (bytes) => btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
    window.mobileApp.postMessage({ detail: { iv: text(iv), text: text(sealed) } });
  })()`;

  return {
    code,
    open: async (message) => {
      const { iv, text } = (message ?? {}) as Partial<Sealed>;
      if (typeof iv !== 'string' || typeof text !== 'string') return null;
      try {
        const plain = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: bytesOf(iv) }, key, bytesOf(text));
        return JSON.parse(new TextDecoder().decode(plain)) as { value: unknown };
      } catch {
        return null;
      }
    },
  };
}

function bytesOf(base64: string): Uint8Array<ArrayBuffer> {
  return Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0));
}
