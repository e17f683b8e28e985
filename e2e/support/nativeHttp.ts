import type { APIRequestContext, APIResponse, Route } from '@playwright/test';
import type { Phone } from './app.ts';

/** A request as Capacitor's script in the page hands it to the phone. */
export interface NativeRequest {
  url: string;
  method: string;
  headers?: Record<string, string>;
  data?: unknown;
  dataType?: string;
}

interface FormPart {
  key: string;
  value: string;
  type: 'string' | 'base64File';
  contentType?: string;
  fileName?: string;
}

/** Plays the requests that an Android phone makes for the app: outside the page, with the phone's own cookies. */
export class NativeHttp {
  isConnected = true;
  /** Those that have no reply yet. */
  readonly underWay: Phone['requests'];

  constructor(
    private readonly requests: APIRequestContext,
    underWay: Phone['requests'],
  ) {
    this.underWay = underWay;
  }

  /** Writes come as calls of a plugin. */
  async request({ data, dataType, ...request }: NativeRequest): Promise<object> {
    const response = await this.send(request, bodyOf(request.headers ?? {}, data, dataType));
    const text = await response.text();
    const headers = response.headers();
    const isJson = headers['content-type']?.includes('application/json');
    return {
      status: response.status(),
      headers,
      url: response.url(),
      data: isJson ? parse(text) : text,
    };
  }

  /** Reads go to an address of the app's own origin, where the phone catches them. */
  async forward(route: Route): Promise<void> {
    const request = route.request();
    const url = new URL(request.url()).searchParams.get('u')!;
    try {
      const response = await this.send({ url, method: request.method(), headers: request.headers() });
      await route.fulfill({ response });
    } catch {
      await route.abort();
    }
  }

  private async send({ url, method, headers }: NativeRequest, data?: Buffer): Promise<APIResponse> {
    if (!this.isConnected) throw new Error(`Unable to resolve host "${new URL(url).host}"`);
    const request = { url: () => url };
    this.underWay.add(request);
    try {
      return await this.requests.fetch(url, { method, headers, data, timeout: 0 });
    } finally {
      this.underWay.delete(request);
    }
  }
}

/** Without a type Android sends no body. */
function bodyOf(headers: Record<string, string>, data: unknown, dataType?: string): Buffer | undefined {
  const type = headers['Content-Type'] ?? headers['content-type'];
  if (!type || data == null) return undefined;
  if (dataType === 'formData') return formOf(data as FormPart[], /boundary=(.*)$/.exec(type)![1]);
  if (dataType === 'file') return Buffer.from(data as string, 'base64');
  return Buffer.from(typeof data === 'string' ? data : JSON.stringify(data));
}

function formOf(parts: FormPart[], boundary: string): Buffer {
  const pieces = parts.flatMap(({ key, value, type, contentType, fileName }) => {
    const isFile = type === 'base64File';
    const about = isFile ? `; filename="${fileName}"\r\nContent-Type: ${contentType}` : '';
    return [
      `--${boundary}\r\nContent-Disposition: form-data; name="${key}"${about}\r\n\r\n`,
      Buffer.from(value, isFile ? 'base64' : 'utf8'),
      '\r\n',
    ];
  });
  return Buffer.concat([...pieces, `--${boundary}--\r\n`].map((piece) => Buffer.from(piece as string)));
}

/** Of a text in quotes, Android only takes the quotes away. What is no JSON stays as it is. */
function parse(text: string): unknown {
  if (/^".*"$/.test(text.trim())) return text.trim().slice(1, -1);
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
