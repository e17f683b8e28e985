/*
 * The tabs of an inspection, each a child state of its detail screen; without the right to see
 * time, that tab is still returned, but with hasAccess false.
 */
import type { TabMenuTab } from '@/common/Widgets/tabBar/tab';
import type { SessionUser } from '@/wiring/sessionUser';
import { maySeeTime } from './inspectionRights';

const shell = 'member.inspections.detail';

export function inspectionTabs(user: Partial<SessionUser>): TabMenuTab[] {
  return [
    { title: 'Info', state: `${shell}.info`, hasAccess: true },
    { title: 'Areas', state: `${shell}.areas`, hasAccess: true },
    { title: 'Sign', state: `${shell}.signature`, hasAccess: true },
    { title: 'History', state: `${shell}.history`, hasAccess: true },
    { title: 'Time', state: `${shell}.time`, hasAccess: maySeeTime(user) },
  ];
}
