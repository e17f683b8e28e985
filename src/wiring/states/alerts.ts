/*
 * Offers the alert list and the alert details under two parents, the member area and the
 * schedules, with the same two loaders for both.
 */
import { needs } from './needs';
import { frame, screen, type LoadScreen, type StateTable } from './screen';

const list: LoadScreen = async () => (await import('@/Member/Alerts/List/alertsList')).AlertsListController;
const detail: LoadScreen = async () =>
  (await import('@/Member/Alerts/Detail/alertDetail')).AlertsDetailController;

/**
 * Only the details below "member.alerts" declare alertTrigger. Renaming alertData means changing
 * it in params and in needs, in both places.
 */
export const alerts = {
  'member.alerts': frame('/alerts'),
  'member.alerts.list': screen('/list', list),
  'member.alerts.detail': screen('/details', detail, {
    params: { alertData: null, alertTrigger: false },
    onEnter: needs('alertData'),
  }),

  'member.schedules.alerts': frame('/alerts'),
  'member.schedules.alerts.list': screen('/list', list),
  'member.schedules.alerts.detail': screen('/details', detail, {
    params: { alertData: null },
    onEnter: needs('alertData'),
  }),
} satisfies StateTable;
