import type { Outbox } from '../outbox.ts';
import type { UserRecords } from '../rights/userRecords.ts';
import type { Devices } from '../session/devices.ts';
import type { SignedIn } from '../session/signedIn.ts';
import type { Fields } from '../store/table.ts';

/**
 * What an action of a table is given. Who asks comes from `user`, never from `body`. The site itself is left
 * out, so that an action can reach records only under their tables' rules.
 */
export interface Call {
  body: Fields;
  user: SignedIn;
  records: UserRecords;
  outbox: Outbox;
  devices: Devices;
}
