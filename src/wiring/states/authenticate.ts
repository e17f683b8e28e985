/*
 * Ties the screens outside the member area to their paths. Each controller is imported inside a
 * function, so its code is fetched only when that function is called.
 */
import { frame, screen, type StateTable } from './screen';

export const authenticate = {
  authenticate: frame(''),
  'authenticate.login': screen(
    '/login?app&logout&desktop&bidId',
    async () => (await import('@/Authenticate/Login/login')).LoginController,
  ),
  'authenticate.recover': screen(
    '/recover',
    async () => (await import('@/Authenticate/Recover/recover')).RecoverController,
  ),
  emptyState: screen(
    '/emptyState',
    async () => (await import('@/startUp/HandOver/emptyState')).EmptyStateController,
  ),
} satisfies StateTable;
