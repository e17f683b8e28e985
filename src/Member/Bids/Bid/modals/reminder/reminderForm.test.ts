/*
 * Tries `problemWith` on variations of one valid form, with 15 January as tomorrow. Rows with two
 * gaps pin down which message comes first.
 */
import { asShown } from '@/common/Time/wallClock';
import { problemWith, type ReminderForm } from './reminderForm';

const day = (date: number) => asShown(new Date(2024, 0, date));
const form: ReminderForm = {
  date: day(15),
  time: { hour: 9, minute: 30 },
  byEmail: true,
  emails: ['nora@brightside.example'],
  byText: false,
  phone: '',
};

// The unchanged form is dated 15 January, so the first row also proves that tomorrow itself is
// allowed; the last row is one day too early.
it.each<[Partial<ReminderForm>, string | undefined]>([
  [{}, undefined],
  [{ date: null, time: null }, 'Enter Date'],
  [{ time: null, emails: [] }, 'Enter Time'],
  [{ emails: [], byText: true, phone: '5035550142' }, 'Enter an Email Address'],
  [{ byText: true, phone: ' ' }, 'Enter Text Number'],
  [{ byEmail: false, date: day(1) }, 'Select Email or Text'],
  [{ date: day(14) }, 'Date must be tomorrow or later'],
])('names the first problem of %o', (fields, problem) => {
  expect(problemWith({ ...form, ...fields }, day(15))).toBe(problem);
});
