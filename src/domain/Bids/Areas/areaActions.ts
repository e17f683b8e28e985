import { ServerActions } from '@/common/Requests/serverActions';

/** Actions on what lies below a bid's record. The caller names the database and table of its trade. */
export abstract class AreaActions extends ServerActions {
  protected override readonly repeatedInQuery = ['id', 'db', 'table', 'model', 'action'];
}
