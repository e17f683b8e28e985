import type { FastifyRequest } from 'fastify';
import { Refusal } from '../refusal.ts';
import type { Site } from '../site.ts';
import type { Row } from '../store/table.ts';
import { isOn } from '../store/values.ts';
import { userAccess, users } from '../tables/account/tables.ts';
import { employee } from '../tables/employees/tables.ts';
import { signIn } from '../tables/site/tables.ts';
import { matchesPassword } from './passwords.ts';

export interface SignedIn {
  account: string;
  accessId: string;
  employeeId: string;
  /** May see and change everything in the account. */
  isManager: boolean;
  isActive: boolean;
  access: Row;
}

export async function checkPassword(site: Site, username: string, password: string) {
  const row = site.own.first(signIn, { username: username.toLowerCase() });
  if (!row?.['passwordHash'] || !(await matchesPassword(password, String(row['passwordHash']))))
    return undefined;
  const user = findUser(site, String(row['account']), String(row['accessId']));
  return user?.isActive ? user : undefined;
}

export function findUser(site: Site, account: string, accessId: string): SignedIn | undefined {
  const access = site.records(account).get(userAccess, accessId);
  if (!access) return undefined;
  return {
    account,
    accessId,
    employeeId: String(access['employeeId']),
    isManager: access['role'] === 'master' || access['role'] === 'admin',
    isActive: isOn(access['isActive']),
    access,
  };
}

export function userOfToken(site: Site, token: unknown): SignedIn | undefined {
  const claims = site.tokens.read(token);
  return claims && findUser(site, claims.account, claims.accessId);
}

/** The user whose token came with the request. */
export function userOfRequest(site: Site, request: FastifyRequest): SignedIn | undefined {
  return userOfToken(site, request.headers.authorization?.replace(/^Bearer /, ''));
}

export function requireUser(site: Site, request: FastifyRequest): SignedIn {
  const user = userOfRequest(site, request);
  if (!user) throw new Refusal(401, 'Sign in first');
  return user;
}

/** The record that the app keeps of its signed-in user. */
export function userRecord(site: Site, user: SignedIn) {
  const records = site.records(user.account);
  const { id: _, ...company } = site.own.get(users, user.account)!;
  const { firstName, lastName } = records.get(employee, user.employeeId) ?? {};
  const { id: __, ...access } = user.access;
  return {
    ...company,
    ...access,
    userid: user.account,
    userAccessId: user.accessId,
    firstName,
    lastName,
    token: site.tokens.make(user),
  };
}
