import type { FastifyRequest } from 'fastify';
import { Refusal } from '../refusal.ts';
import type { Site } from '../site.ts';
import type { Records } from '../store/records.ts';
import type { Row } from '../store/table.ts';
import { isOn } from '../store/values.ts';
import { userAccess, userBuildingAccess, users } from '../tables/account/tables.ts';
import { employee } from '../tables/employees/tables.ts';
import { session, signIn } from '../tables/site/tables.ts';
import { hashPassword, matchesPassword } from './passwords.ts';

/** An active user. `findUser` alone makes one, so whoever was removed is refused everywhere. */
export interface SignedIn {
  account: string;
  accessId: string;
  employeeId: string;
  /** Counts the changes of password. A token holds the number that it was made under. */
  passwordNumber: number;
  /** The role and the access flags. */
  access: Row;
  /** The places that the user is limited to; none for a user without limits. */
  grants: Row[];
  company: Row;
}

export function findUser(site: Site, accessId: unknown): SignedIn | undefined {
  const login = site.own.first(signIn, { accessId });
  if (!login) return undefined;
  const account = String(login['account']);
  const records = site.records(account);
  const access = records.get(userAccess, accessId);
  if (!access || !isOn(access['isActive'])) return undefined;
  return {
    account,
    accessId: String(access['id']),
    employeeId: String(access['employeeId']),
    passwordNumber: Number(login['passwordNumber']),
    access,
    grants: grantsOf(records, access),
    company: site.own.get(users, account)!,
  };
}

/** The places that a login is limited to. */
export function grantsOf(records: Records, { id, hasBuildingRestrictions }: Row): Row[] {
  return isOn(hasBuildingRestrictions) ? records.find(userBuildingAccess, { userAccessId: id }) : [];
}

export async function checkPassword(site: Site, username: string, password: string) {
  const { passwordHash, accessId } = site.own.first(signIn, { username: username.toLowerCase() }) ?? {};
  if (!passwordHash || !(await matchesPassword(password, String(passwordHash)))) return undefined;
  // The password may have been reset while it was checked.
  return site.own.first(signIn, { accessId, passwordHash }) && findUser(site, accessId);
}

/** Also ends the tokens and sessions of whoever knew the old password. */
export async function setPassword(site: Site, accessId: string, password: string) {
  const passwordHash = await hashPassword(password);
  site.own.together(() => {
    const { id, passwordNumber } = site.own.first(signIn, { accessId })!;
    site.own.save(signIn, id, { passwordHash, passwordNumber: Number(passwordNumber) + 1 });
    site.own.remove(session, { accessId });
  });
}

export function tokenOf(request: FastifyRequest): string | undefined {
  return request.headers.authorization?.replace(/^Bearer /, '');
}

export function userOfToken(site: Site, token: unknown): SignedIn | undefined {
  const claims = site.tokens.read(token);
  const user = claims && findUser(site, claims.accessId);
  return user?.passwordNumber === claims?.passwordNumber ? user : undefined;
}

/** 403 and not 401: only on that does the app end its session and sign in again. */
export const notSignedIn = () => new Refusal(403, 'Sign in first');

export function requireUser(site: Site, token: unknown): SignedIn {
  const user = userOfToken(site, token);
  // The app has to see by itself that its token has expired.
  if (!user) throw site.tokens.hasExpired(token) ? new Refusal(401, 'The token has expired') : notSignedIn();
  return user;
}

/** False for the token of a removed user; refuses any other that isn't valid. */
export function isStillUser(site: Site, token: unknown): boolean {
  const claims = site.tokens.read(token);
  if (claims && !findUser(site, claims.accessId)) return false;
  return Boolean(requireUser(site, token));
}

/** The record that the app keeps of its signed-in user. */
export function userRecord(site: Site, user: SignedIn) {
  const { id: _, ...company } = user.company;
  const { id: __, ...access } = user.access;
  const { firstName, lastName, employeeType } = site.recordsFor(user).get(employee, user.employeeId) ?? {};
  return {
    ...company,
    ...access,
    userid: user.account,
    userAccessId: user.accessId,
    firstName,
    lastName,
    employeeType,
    token: site.tokens.make(user),
  };
}
