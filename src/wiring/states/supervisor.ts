import { frame, placeholder, screen, type StateTable } from './screen';

const contact = placeholder;
const opener = { params: { fromButton: false } };

export const supervisor = {
  'member.supervisor': frame('/supervisor'),
  'member.supervisor.settings': screen('/settings', placeholder),
  'member.supervisor.contact': screen('/contact', contact, opener),

  'member.schedules.supervisor': frame('/supervisor'),
  'member.schedules.supervisor.contact': screen('/contact', contact, opener),
} satisfies StateTable;
