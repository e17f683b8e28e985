import { sameText } from '@/common/Utils/sameText';
import type { EmployeeAlertView } from '@/domain/Alerts/employeeAlert';

type Flags = Pick<EmployeeAlertView, 'isRead' | 'isArchived'>;

export interface AlertStatusOption {
  label: string;
  action: 'markRead' | 'markUnread' | 'markArchived' | 'markActive';
  /** The alert as it is at once, before the server has answered. */
  becomes: Partial<Flags>;
  fits: (alert: Flags) => boolean;
}

const isOn = (flag: string) => sameText(flag, '1');

const options: readonly AlertStatusOption[] = [
  {
    label: 'Mark Unread',
    action: 'markUnread',
    becomes: { isRead: '0' },
    fits: ({ isRead, isArchived }) => isOn(isRead) && !isOn(isArchived),
  },
  {
    label: 'Mark Read',
    action: 'markRead',
    becomes: { isRead: '1' },
    fits: ({ isRead, isArchived }) => !isOn(isRead) && !isOn(isArchived),
  },
  {
    label: 'Archive',
    action: 'markArchived',
    becomes: { isArchived: '1' },
    fits: ({ isArchived }) => !isOn(isArchived),
  },
  {
    label: 'Make Active',
    action: 'markActive',
    becomes: { isArchived: '0' },
    fits: ({ isArchived }) => isOn(isArchived),
  },
];

/** What can be done with an alert, in the order of the buttons. */
export const statusOptionsOf = (alert: Flags) => options.filter(({ fits }) => fits(alert));
