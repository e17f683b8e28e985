/*
 * Colours the employees who have a login, creates the crew without one, and then hands out work
 * and supervisors. Assignments are found by the names of tickets and templates, so those and the
 * inspections must be stored before this runs. Whatever is added later gets no assignment from
 * here.
 */
import type { Site } from '../../site.ts';
import type { Records } from '../../store/records.ts';
import { assignment, employee, supervisor } from '../../tables/employees/tables.ts';
import { inspection } from '../../tables/inspections/tables.ts';
import { ticket, ticketTemplate } from '../../tables/tickets/tables.ts';
import { timePrefs } from '../../tables/timeClock/tables.ts';
import { brightside } from '../account/people.ts';
import { companyDay } from '../days.ts';

/** The colours of those who have a login. */
const colors = { '81': '3185C4', '82': 'CC6633', '83': '660099', '84': '2AB132', '85': 'E207C1' };

/** People without a login: id, name, job, colour, and the days since a former employee left. */
const crew: [id: string, name: string, title: string, color: string | null, left?: number][] = [
  ['91', 'Ana Castillo', 'Cleaner', 'FF7F50'],
  ['92', 'Ben Fischer', 'Floor technician', '00008B'],
  ['93', 'Carmen Diaz', 'Cleaner', '87CEFA'],
  ['94', 'Daniel Osei', 'Window cleaner', '2C5322'],
  ['95', 'Elena Petrova', 'Cleaner', 'B3A543'],
  ['96', 'Hassan Karimi', 'Day porter', null],
  ['97', 'Ines Moreau', 'Cleaner', 'CC6633'],
  ['98', 'Jack Sullivan', 'Floor technician', '482A15'],
  ['99', 'Kim Nguyen', 'Cleaner', 'EE82EE'],
  ['100', 'Marta Kowalska', 'Cleaner', null],
  ['101', 'Peter Lindqvist', 'Window cleaner', '46647C', 40],
  ['102', 'Rosa Jimenez', 'Cleaner', 'BB0D17', 130],
];

/** Who does which job, by its name. "staff" is 84, "limited" is 85. */
const tasks: Record<string, string[]> = {
  'Strip and wax the lobby': ['84', '92'],
  'Wash the windows': ['84', '94'],
  'Turnover of House B': ['84', '85', '93', '95'],
  'Deep clean of the practice': ['84', '91', '97'],
  'Move-out of House C': ['84', '93', '95', '98'],
  'Waiting room carpets': ['92', '98'],
  // One of them has left since.
  'Showroom tiles': ['82', '83', '101'],
  'Coffee stain in room 2': ['84'],
  'Gum under the desks': ['96'],
  'Weekly office clean': ['84', '91'],
  'Clinic floors': ['92'],
  'Stairs and laundry room': ['84', '99'],
  'Storefront glass': ['94', '100'],
};

export function demoEmployees(site: Site) {
  const records = site.records(brightside);
  // These employees are updated rather than created, unlike the crew below.
  for (const [id, colorCode] of Object.entries(colors)) records.save(employee, id, { colorCode });
  for (const [id, name, title, colorCode, left] of crew) {
    // Names must be two words: a third would be dropped.
    const [firstName, lastName] = name.split(' ');
    // One value, left, decides both isActive and lastDay: 40 makes someone inactive whose last day
    // was 40 work days' dates ago, counted on the calendar. The phone pads the id to three digits,
    // so 91 gives 5035550914 and 100 gives 5035551004, ten digits each. Employee 96 has no phone
    // and 99 no e-mail, for the cases where one is missing.
    const row = {
      firstName,
      lastName,
      title,
      colorCode,
      isActive: left ? '0' : '1',
      isUser: '0',
      employeeType: 'Cleaner',
      mobile: id === '96' ? null : `503555${id.padStart(3, '0')}4`,
      email: id === '99' ? null : `${firstName.toLowerCase()}@brightside.example`,
      lastDay: left ? companyDay(-left) : null,
      hasPhoto: '0',
      photoNum: '0',
    };
    records.create(employee, row, id);
  }
  assign(records);
  addSupervisors(records);
}

function assign(records: Records) {
  // A name that tasks doesn't know arrives as undefined and becomes an empty list, so such a
  // ticket stays unassigned instead of failing.
  const assignTo = (assignedType: string, assignedId: unknown, employees: string[] = []) => {
    for (const employeeId of employees) records.create(assignment, { employeeId, assignedId, assignedType });
  };
  // The lookup goes by the exact name. Renaming a ticket elsewhere without its key in tasks
  // quietly leaves it without people, and tickets of one name share their crew.
  for (const { id, name } of records.find(ticket)) assignTo('Ticket', id, tasks[String(name)]);
  for (const { id, templateName } of records.find(ticketTemplate))
    assignTo('TicketTemplate', id, tasks[String(templateName)]);
  // Inspections have no list of their own: each found here goes to 85.
  for (const { id } of records.find(inspection)) assignTo('Inspection', id, ['85']);
}

function addSupervisors(records: Records) {
  // The rows are created in this order and the first one's id is taken, so whoever stands first
  // becomes the primary supervisor.
  const [{ id: primarySupervisorId }] = [
    {
      position: '1',
      name: 'Emma Tremblay',
      mobile: '5035550185',
      note: 'Call for keys and alarms. Text for everything else.',
      callSupervisor: '1',
      textSupervisor: '1',
    },
    {
      position: '2',
      name: 'Tom Becker',
      mobile: '5035550182',
      note: 'Office hours only.',
      callSupervisor: '1',
      textSupervisor: '0',
    },
  ].map((row) => records.create(supervisor, row));
  // Reaches the preferences stored so far; rows added afterwards keep what they were created with.
  for (const { id } of records.find(timePrefs)) records.save(timePrefs, id, { primarySupervisorId });
}
