import { table } from '../store/table.ts';

export const employee = table('Janitorial/Employee', {
  columns: `
    userId isActive isUser employeeType colorCode firstName lastName title street city state zip mobile other
    email wage hireDate lastDay notes hasPhoto photoNum qbId`,
});
