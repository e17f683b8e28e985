/** The colours that an employee may carry, in the order in which lists sort by them; none comes last. */
export const employeeColorCodeConst: readonly (string | null)[] = [
  ...['BB0D17', 'CC6633', 'FF7F50', '650606', '482A15', 'B3A543', 'DEB887', '00008B', '46647C', '3185C4'],
  ...['87CEFA', '2C5322', '2AB132', '69D200', '7FD27F', '660099', 'E207C1', 'EE82EE', 'A3A3A3', '000000'],
  null,
];
