const minute = 60_000;

/** "1 hr 0 min...", seconds dropped. A check-in that somebody forgot counts on past a day. */
export function timerText(milliseconds: number): string {
  const minutes = Math.floor(milliseconds / minute);
  const hours = Math.floor(minutes / 60);
  const unit = hours === 1 ? 'hr' : 'hrs';
  return `${hours ? `${hours} ${unit} ` : ''}${minutes % 60} min...`;
}
