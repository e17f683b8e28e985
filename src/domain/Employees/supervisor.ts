import { sameText } from '@/common/Utils/sameText';
import { digitsOf, formatPhone } from '@/common/Widgets/phone/phoneFilter';
import type { ContactSupervisor } from '@/domain/TimeClock/employeeTimePrefsService';
import type { Flag } from '@/wiring/sessionUser';

/** Someone whom the staff may call or text. */
export interface EmployeeSupervisor {
  /** Missing until it is stored. */
  id?: string;
  userId: string;
  position: '1' | '2';
  name: string;
  mobile: string;
  /** Shown to the staff under the number. */
  note: string;
  callSupervisor: Flag;
  textSupervisor: Flag;
}

export interface SupervisorData extends ContactSupervisor {
  /** Always two, in the order of their positions. */
  supervisors: EmployeeSupervisor[];
  /** The one that the staff are shown. */
  selectedIndex: number;
}

export const supervisorCount = 2;

export function createBlank(userId: string, position: EmployeeSupervisor['position']): EmployeeSupervisor {
  const empty = { name: '', mobile: '', note: '' };
  return { userId, position, ...empty, callSupervisor: '0', textSupervisor: '0' };
}

export function toSupervisorData(
  userId: string,
  stored: readonly EmployeeSupervisor[],
  { contactSupervisor, primarySupervisorId }: ContactSupervisor,
): SupervisorData {
  const supervisors = [...stored];
  while (supervisors.length < supervisorCount) {
    const hasFirst = supervisors.some(({ position }) => sameText(position, '1'));
    supervisors.push(createBlank(userId, hasFirst ? '2' : '1'));
  }
  supervisors.sort((a, b) => Number(a.position) - Number(b.position));
  const selectedIndex = supervisors.findIndex(({ id }) => !!id && id === primarySupervisorId);
  return { contactSupervisor, primarySupervisorId, supervisors, selectedIndex: Math.max(selectedIndex, 0) };
}

/** Why an entry can't be saved, before its number is verified. */
export function problemOf({ mobile, callSupervisor, textSupervisor }: EmployeeSupervisor): string {
  if (!mobile) return 'Enter Mobile #';
  if (mobile.length < 5) return 'Invalid mobile number';
  return callSupervisor === '1' || textSupervisor === '1' ? '' : 'Select Call and/or Text';
}

/** North American numbers alone have a form here; any other is called but not shown. */
export function supervisorNumber(mobile: string | null | undefined): string {
  const digits = digitsOf(mobile);
  if (digits.length === 10) return formatPhone(digits);
  return /^1\d{10}$/.test(digits) ? `+1 ${formatPhone(digits.slice(1))}` : '';
}
