import { needs } from './needs';
import { frame, placeholder, screen, type StateTable } from './screen';

const list = placeholder;
const detail = placeholder;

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
