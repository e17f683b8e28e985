type Part = string | number | null;

/** A budget typed as hours and minutes, in hours to the hundredth. An empty part counts as 0. */
export function budgetHours({ timeHrs, timeMin }: { timeHrs?: Part; timeMin?: Part }): number | undefined {
  if (timeHrs === undefined || timeMin === undefined) return undefined;
  return Math.round((Number(timeHrs) + Number(timeMin) / 60) * 100) / 100;
}
