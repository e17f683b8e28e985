import type { DateOrder } from '@/common/Account/Preferences/dateOrder';

/** "Jan 5, 2024" or "5 Jan, 2024" */
export const dayPattern = (order: DateOrder) => (order === 'DD/MM/YYYY' ? 'D MMM, YYYY' : 'MMM D, YYYY');

/** "Fri, Jan 5, 2024" or "Fri, 5 Jan, 2024" */
export const weekdayPattern = (order: DateOrder) => `ddd, ${dayPattern(order)}`;
