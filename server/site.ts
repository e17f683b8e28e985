import type { Database } from 'better-sqlite3';
import { randomBytes } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { Outbox } from './outbox.ts';
import { UserRecords } from './rights/userRecords.ts';
import { Devices } from './session/devices.ts';
import { Recovery } from './session/recovery.ts';
import { SignedKeys } from './session/signedKeys.ts';
import type { SignedIn } from './session/signedIn.ts';
import { Tokens } from './session/tokens.ts';
import { AnsweredChanges } from './store/answeredChanges.ts';
import { openDatabase } from './store/database.ts';
import { Records } from './store/records.ts';
import { apiTables, siteTables } from './tables/index.ts';

export interface SiteOptions {
  dataDir: string;
  /** Seconds until a token runs out; a week unless given. */
  tokenLife?: number;
  /** That many customers more than the demo company has, to see how fast the app is. */
  manyRows?: number;
  /** Takes the lines that show what would have been sent; the console unless given. */
  print?: (line: string) => void;
}

/** What every page and every table of one running server shares. */
export class Site {
  readonly dataDir: string;
  readonly tokenLife: number;
  readonly manyRows: number;
  readonly database: Database;
  readonly changes: AnsweredChanges;
  readonly tokens: Tokens;
  readonly keys: SignedKeys;
  readonly outbox: Outbox;
  readonly devices: Devices;
  readonly recovery = new Recovery();
  maintenance = false;

  constructor(options: SiteOptions) {
    const { dataDir, tokenLife = 7 * 24 * 3600, manyRows = 0, print = console.log } = options;
    mkdirSync(dataDir, { recursive: true });
    this.dataDir = dataDir;
    this.tokenLife = tokenLife;
    this.manyRows = manyRows;
    this.database = openDatabase(join(dataDir, 'site.sqlite'), [...apiTables, ...siteTables]);
    this.changes = new AnsweredChanges(this.database);
    const secret = secretOf(dataDir);
    this.tokens = new Tokens(secret, tokenLife);
    this.keys = new SignedKeys(secret);
    this.outbox = new Outbox(print);
    this.devices = new Devices(this.own);
    this.own.together(() => this.writeFixedRows());
  }

  /** For whatever is done at a user's request. */
  recordsFor(user: SignedIn): UserRecords {
    return new UserRecords(this.records(user.account), user);
  }

  /** Without any rules: for signing in, opening an account and the demo data. */
  records(account: string): Records {
    return new Records(this.database, account);
  }

  /** What belongs to the site itself and to no account: sign-ins, sessions. */
  get own(): Records {
    return this.records('site');
  }

  private writeFixedRows() {
    for (const table of apiTables) {
      if (!table.fixedRows) continue;
      this.own.remove(table, {});
      for (const row of table.fixedRows) this.own.create(table, row, String(row['id']));
    }
  }
}

/** The key lives beside the data, so that tokens outlast a restart and no two machines share one. */
function secretOf(dataDir: string): string {
  const file = join(dataDir, 'token.key');
  if (!existsSync(file)) writeFileSync(file, randomBytes(32).toString('hex'), { mode: 0o600 });
  return readFileSync(file, 'utf8');
}
