import { table } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';

export const employee = table('Janitorial/Employee', {
  columns: `
    userId isActive isUser employeeType colorCode firstName lastName title street city state zip mobile other
    email wage hireDate lastDay notes hasPhoto photoNum qbId`,
  // Recovery codes go to an employee's e-mail and mobile, so not everybody may set them.
  isChangeable: ({ user }) => user.isManager || isOn(user.access['access_employees_full']),
});
