import type { SignedIn } from '../session/signedIn.ts';
import type { Row, Table } from '../store/table.ts';
import { isOn, sameId } from '../store/values.ts';
import type { AccessFlag } from './accessFlags.ts';
import type { UserRecords } from './userRecords.ts';

/** Whether a user may see or change a record. `records` is for rules that depend on another record. */
export type Rule = (user: SignedIn, row: Row, records: UserRecords) => boolean;

/** A rule that doesn't depend on the record, so that a page can ask it too. */
export type UserRule = (user: SignedIn) => boolean;

/** Every active user of the account. */
export const everyone: UserRule = () => true;

export const nobody: UserRule = () => false;

export const accountOwner: UserRule = ({ access }) => access['role'] === 'master';

/** The owner and the admins. */
export const managers: UserRule = (user) => accountOwner(user) || user.access['role'] === 'admin';

/** Everyone but the cleaners, whose app has schedules and timesheets only. */
export const officeStaff: UserRule = ({ access }) => !isOn(access['isAppRestricted']);

export const notLimitedToBuildings: UserRule = ({ access }) => !isOn(access['hasBuildingRestrictions']);

/** Users with one of these access flags, and the managers. */
export function withRight(...flags: AccessFlag[]): UserRule {
  return (user) => managers(user) || flags.some((flag) => isOn(user.access[flag]));
}

/** The user whose access id is in this column. */
export function ownLogin(column: string): Rule {
  return (user, row) => sameId(row[column], user.accessId);
}

/** The user whose employee id is in this column. */
export function ownEmployee(column: string): Rule {
  return (user, row) => sameId(row[column], user.employeeId);
}

/** Users who may see the place that `customerId` and `customerBuildingId` name. */
export function atGrantedPlace({ grants }: SignedIn, place: Row): boolean {
  return isGranted(grants, place);
}

/** No grants means no limit. */
export function isGranted(grants: Row[], { customerId, customerBuildingId }: Row): boolean {
  if (!grants.length || !Number(customerId)) return true;
  return grants.some((grant) =>
    Number(customerBuildingId)
      ? sameId(grant['customerBuildingId'], customerBuildingId)
      : !grant['customerBuildingId'] && sameId(grant['customerId'], customerId),
  );
}

/** For the parts of a record: whoever sees the record whose id is in this column. */
export function whoSees(parent: Table, column: string): Rule {
  return (_user, row, records) => Boolean(records.get(parent, row[column]));
}

export function whoChanges(parent: Table, column: string): Rule {
  return (_user, row, records) => records.mayChange(parent, row[column]);
}

export function anyOf(...rules: Rule[]): Rule {
  return (...asked) => rules.some((rule) => rule(...asked));
}

export function allOf(...rules: Rule[]): Rule {
  return (...asked) => rules.every((rule) => rule(...asked));
}
