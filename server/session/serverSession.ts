import type { FastifyReply, FastifyRequest } from 'fastify';
import { randomBytes } from 'node:crypto';
import type { Site } from '../site.ts';
import type { Fields, Row } from '../store/table.ts';
import { session } from '../tables/site/tables.ts';
import { findUser, tokenOf, userOfToken, type SignedIn } from './signedIn.ts';

const cookie = 'site_session';

/** The session that the app shares with the web site's pages, found by its cookie and begun when first needed. */
export class ServerSession {
  readonly key: string;
  private row: Row;

  constructor(
    private readonly site: Site,
    private readonly request: FastifyRequest,
    reply: FastifyReply,
  ) {
    const key = request.cookies[cookie];
    const found = key && site.own.first(session, { key });
    this.row = found || site.own.create(session, { key: randomBytes(24).toString('hex'), data: '{}' });
    this.key = String(this.row['key']);
    if (!found) void reply.setCookie(cookie, this.key, { path: '/', httpOnly: true, sameSite: 'lax' });
  }

  /** Who signed in here. Pages trust this and never `data`, which the app may write as it likes. */
  get user(): SignedIn | undefined {
    return findUser(this.site, this.row['accessId']);
  }

  /**
   * Who asks, by the app's token if it sent one. The session then takes over that user, for the pages that open
   * without a token: its cookie ends with the browser, and the app's sign-in doesn't.
   */
  visitor(): SignedIn | undefined {
    const user = userOfToken(this.site, tokenOf(this.request));
    if (user && user.accessId !== this.row['accessId']) this.signIn(user);
    return user ?? this.user;
  }

  get data(): Fields {
    const { user: _, ...data } = JSON.parse(String(this.row['data'])) as Fields;
    const { user } = this;
    return user ? { ...data, user: { user_id: user.account } } : data;
  }

  change(change: (data: Fields) => void) {
    const data = this.data;
    change(data);
    this.save({ data: JSON.stringify(data) });
  }

  signIn({ accessId }: SignedIn) {
    const isOther = this.row['accessId'] && this.row['accessId'] !== accessId;
    this.save({ accessId, ...(isOther && { data: '{}' }) });
  }

  end() {
    this.save({ accessId: null, data: '{}' });
  }

  private save(fields: Fields) {
    this.row = this.site.own.save(session, this.row['id'], fields)!;
  }
}
