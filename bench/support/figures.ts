import { loadavg } from 'node:os';
import { slowDown } from './startBench.ts';

interface Row {
  what: string;
  now: string;
  goal: string;
  result: '' | 'met' | 'missed';
}

const rows: Row[] = [];

/**
 * Prints what a benchmark has measured, and keeps it for the table of all. Each run names its figures with their
 * unit; the median counts. A goal is the most that a figure may be.
 */
export function report<What extends string>(
  subject: string,
  runs: Record<What, number>[],
  goals: Partial<Record<NoInfer<What>, number>> = {},
): void {
  const measured = (Object.keys(runs[0]) as What[]).map((what): Row => {
    const sorted = runs.map((run) => run[what]).sort((a, b) => a - b);
    const median = sorted[sorted.length >> 1];
    const [now, least, most] = [median, sorted[0], sorted.at(-1)!].map(short);
    const goal = goals[what];
    return {
      what: `${subject}: ${what}`,
      now: least === most ? now : `${now} (${least} to ${most})`,
      goal: goal === undefined ? '' : short(goal),
      result: goal === undefined ? '' : median <= goal ? 'met' : 'missed',
    };
  });
  rows.push(...measured);
  print(measured);
}

export function printAll(): void {
  print(rows);
}

function print(lines: Row[]): void {
  const table = [{ what: '', now: 'now', goal: 'goal', result: '' }, ...lines];
  const width = (column: keyof Row) => Math.max(...table.map((line) => line[column].length)) + 2;
  const [what, now, goal] = [width('what'), width('now'), width('goal')];
  console.log(
    `\nProcessor ${slowDown} times slower; load of this machine ${loadavg()[0].toFixed(1)}; medians with their range`,
  );
  for (const line of table)
    console.log(line.what.padEnd(what) + line.now.padEnd(now) + line.goal.padEnd(goal) + line.result);
}

function short(figure: number): string {
  return String(figure < 10 ? Math.round(figure * 10) / 10 : Math.round(figure));
}
