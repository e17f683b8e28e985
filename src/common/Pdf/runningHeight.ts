import type { TextStyle } from './drawing';
import type { ReportPages } from './reportPages';

interface Limits {
  /** What would stand below this line starts a new page… */
  limit: number;
  /** …at this one. */
  restart: number;
}

/** How far down the page a report has come. */
export class RunningHeight {
  constructor(
    readonly pages: ReportPages,
    private readonly limits: Limits,
    public y: number,
  ) {}

  /** Starts a new page when the present one is full, or has no room for something of that height. */
  breakPage(height = 0): void {
    if (this.y + height <= this.limits.limit) return;
    this.pages.createNewPage();
    this.y = this.limits.restart;
  }

  /** Lines below each other, on as many pages as they take. */
  lines(lines: readonly string[], x: number, step: number, style: TextStyle): void {
    for (const line of lines) {
      this.breakPage();
      this.pages.text(line, x, this.y, style);
      this.y += step;
    }
  }
}
