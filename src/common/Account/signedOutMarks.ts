import { inject, Injectable } from '@angular/core';
import { pause } from '@/common/Utils/pause';
import { LocalSql, type SqlRow } from '@/device/localSql';

/** In a browser SQLite's code may have to be fetched first; no screen waits longer than this for it. */
const timeLimit = 5000;

/**
 * Which sign-ins of the phone app have ended. Local storage forgets its last five seconds when the app is killed,
 * and would bring their record and token back. A mark is never removed, which a full phone couldn't do: the next
 * sign-in has another id. The column is named after the users that earlier versions have marked.
 *
 * The marks have a database of their own, since the offline database belongs to one tab. No call rejects: a
 * broken database must stop neither a sign-in nor a log-out.
 */
@Injectable({ providedIn: 'root' })
export class SignedOutMarks {
  private readonly sql = inject(LocalSql);

  async add(signInId: string): Promise<void> {
    await this.run('INSERT OR IGNORE INTO signedOut (userAccessId) VALUES (?)', signInId);
  }

  async has(signInId: string): Promise<boolean> {
    return (await this.run('SELECT 1 FROM signedOut WHERE userAccessId = ?', signInId)).length > 0;
  }

  private async run(statement: string, signInId: string): Promise<SqlRow[]> {
    try {
      const rows = this.sql.openBriefly('svSessionDB', async (sql) => {
        await sql.execute('CREATE TABLE IF NOT EXISTS signedOut (userAccessId TEXT PRIMARY KEY)');
        return (await sql.execute(statement, [signInId])).rows;
      });
      return await Promise.race([rows, pause(timeLimit).then(() => [])]);
    } catch (error) {
      console.error('Error: Could not use the log-out marks', error);
      return [];
    }
  }
}
