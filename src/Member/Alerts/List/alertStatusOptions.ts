import { sameText } from '@/common/Utils/sameText';
import type { AlertAction, AlertFlags } from '@/domain/Alerts/alertFlags';

export interface AlertStatusOption {
  label: string;
  action: AlertAction;
  fits: (alert: AlertFlags) => boolean;
}

const isOn = (flag: string) => sameText(flag, '1');

const options: readonly AlertStatusOption[] = [
  {
    label: 'Mark Unread',
    action: 'markUnread',
    fits: ({ isRead, isArchived }) => isOn(isRead) && !isOn(isArchived),
  },
  {
    label: 'Mark Read',
    action: 'markRead',
    fits: ({ isRead, isArchived }) => !isOn(isRead) && !isOn(isArchived),
  },
  {
    label: 'Archive',
    action: 'markArchived',
    fits: ({ isArchived }) => !isOn(isArchived),
  },
  {
    label: 'Make Active',
    action: 'markActive',
    fits: ({ isArchived }) => isOn(isArchived),
  },
];

/** What can be done with an alert, in the order of the buttons. */
export const statusOptionsOf = (alert: AlertFlags) => options.filter(({ fits }) => fits(alert));
