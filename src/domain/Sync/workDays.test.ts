/*
 * Works three days in a row on one database and expects 40, 80 and then 120 rows in TakenChanges.
 */
import { openTestSql } from '@/device/testing/openTestSql';
import { startWork, workOneDay } from './testing/workDays';

it('notes each write once, however many answers the phone has by then', async () => {
  const sql = openTestSql();
  startWork(sql);
  for (const day of [1, 2, 3]) {
    await workOneDay(day);
    expect((await sql.execute('SELECT count(*) AS notes FROM TakenChanges')).rows).toEqual([
      { notes: 40 * day },
    ]);
  }
});
