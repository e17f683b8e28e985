import { parseJson } from '../../src/common/Utils/parseJson.ts';

/** Talks to the server as the app does: with a token, with one cookie for all pages, and with ids as texts. */
export class Client {
  /** The session's, as the browser sends it with a page that it opens. */
  cookie = '';
  private token = '';

  constructor(private readonly url: string) {}

  async signIn(username: string, password = 'clean123'): Promise<Record<string, string>> {
    const form = { username, password };
    const user = await this.form('/member/authenticate.php', { saveCredentials: true, ...form });
    this.token = user.data.token ?? '';
    await this.form('/member/authenticate.php', { login: true, ...form });
    return user.data;
  }

  /** Calls the API; the reply's `data` is in `data`, the server's words on a refusal in `message`. */
  async api(path: string, body: object = {}, method = 'POST') {
    const sent = method === 'POST' ? withId(path, body) : body;
    const { status, data } = await this.json(`/api${path}`, method === 'GET' ? undefined : sent, method);
    return { status, data: data?.data, message: data?.message as string | undefined };
  }

  /** Makes a record and gives its id. Most replies to that don't name it, but it is the last of its table. */
  async make(table: string, record: object): Promise<string> {
    await this.api(table, record);
    return (await this.api(`${table}/viewList`)).data.at(-1).id;
  }

  /** A change under a key, as the phone sends it: first, and again when the reply was lost. */
  async keyed(key: string, path: string, body: object) {
    const headers = { 'idempotency-key': key };
    const { data } = await this.send(
      `/api${path}`,
      'POST',
      'application/json',
      JSON.stringify(body),
      headers,
    );
    return data?.data;
  }

  json(path: string, body?: object, method = 'POST') {
    return this.send(path, method, 'application/json', body && JSON.stringify(body));
  }

  form(path: string, fields: Record<string, unknown>) {
    const body = new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, String(value)]));
    return this.send(path, 'POST', 'application/x-www-form-urlencoded', body.toString());
  }

  private async send(
    path: string,
    method: string,
    type: string,
    body?: string,
    more: Record<string, string> = {},
  ) {
    const headers: Record<string, string> = { cookie: this.cookie, ...more };
    if (body !== undefined) headers['content-type'] = type;
    if (this.token) headers['authorization'] = `Bearer ${this.token}`;
    const reply = await fetch(this.url + path, { method, headers, body });
    this.cookie = reply.headers.get('set-cookie')?.split(';')[0] ?? this.cookie;
    return { status: reply.status, data: parsed(await reply.text()) };
  }
}

/** A save by id names its record in the body too, and only janitorial bids have another name for their id. */
function withId(path: string, body: object): object {
  const [, table, id] = /^(.*)\/(\d+)$/.exec(path) ?? [];
  return id ? { [/^\/janitorial\/report$/i.test(table) ? 'reportid' : 'id']: id, ...body } : body;
}

// Replies are whatever the page under test gives; its test says what that should be.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
function parsed(text: string): any {
  try {
    return parseJson(text);
  } catch {
    return text;
  }
}
