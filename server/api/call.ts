import type { SignedIn } from '../session/signedIn.ts';
import type { Site } from '../site.ts';
import type { Records } from '../store/records.ts';
import type { Fields } from '../store/table.ts';

/** What an action of a table is given. Who asks and what they may do come from `user`, never from `body`. */
export interface Call {
  body: Fields;
  user: SignedIn;
  records: Records;
  site: Site;
}
