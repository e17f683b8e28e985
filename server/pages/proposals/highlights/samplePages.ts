/**
 * Builds the HTML of three sample documents, which draw.ts turns into pictures named after the
 * keys of the result. The small helpers table, facts and page put strings together, and
 * samplePages fills them with fixed texts. The icons come in through a function of this type,
 * which returns the markup of a symbol by its name, so that this module reads no files itself.
 */
type Icon = (name: string) => string;

/**
 * Cells go in as they are, without escaping. That lets the symbols and the bold total through, but
 * a text with "<" or "&" must be escaped before it gets here.
 */
const table = (head: string[], rows: string[][]) =>
  `<table><tr>${head.map((cell) => `<th>${cell}</th>`).join('')}</tr>${rows
    .map((row) => `<tr>${row.map((cell) => `<td>${cell}</td>`).join('')}</tr>`)
    .join('')}</table>`;

/**
 * Lines come out in the order in which the keys are written. Labels and values are not escaped
 * either.
 */
const facts = (rows: Record<string, string>) =>
  `<p>${Object.entries(rows)
    .map(([label, value]) => `${label}: <b style="font-size:24px">${value}</b>`)
    .join('<br>')}</p>`;

/**
 * The class "sample" selects the rules for plain documents in the style of draw.ts, without a
 * colored header.
 */
const page = (title: string, ...parts: string[]) =>
  `<main class="sample"><h1>${title}</h1>${parts.join('')}</main>`;

/** A ticket, a timesheet and an inspection of a made-up building. */
export function samplePages(icon: Icon): Record<string, string> {
  const done = icon('check_circle');
  // Repeats the markup itself: a rating of 4 gives four star symbols in a row, and 0 would give an
  // empty cell.
  const stars = (count: number) => icon('star').repeat(count);
  const tasks = (...names: string[]) =>
    table(
      ['Task', 'Done'],
      names.map((name) => [name, done]),
    );
  const ratings = (...rows: [string, number][]) =>
    table(
      ['Item', 'Rating'],
      rows.map(([name, count]) => [name, stars(count)]),
    );
  return {
    ticket: page(
      'Ticket 1042',
      facts({ Building: 'Maple Court Offices', Crew: 'Night crew', Due: 'Monday, 6:00 PM' }),
      '<h2>Lobby</h2>',
      tasks('Vacuum entrance mats', 'Damp mop hard floors', 'Remove fingerprints from doors'),
      '<h2>Offices</h2>',
      tasks('Empty waste baskets', 'Dust desks and sills', 'Vacuum carpet'),
      '<h2>Restrooms</h2>',
      tasks('Clean and disinfect fixtures', 'Refill soap and towels', 'Mop with disinfectant'),
    ),
    timesheet: page(
      'Timesheet',
      facts({ Building: 'Maple Court Offices', Crew: 'Night crew' }),
      '<h2>This week</h2>',
      table(
        ['Day', 'In', 'Out', 'Hours'],
        [
          ['Monday', '6:02 PM', '8:31 PM', '2.5'],
          ['Tuesday', '5:58 PM', '8:27 PM', '2.5'],
          ['Wednesday', '6:01 PM', '8:33 PM', '2.5'],
          ['Thursday', '6:04 PM', '8:32 PM', '2.5'],
          ['Friday', '5:59 PM', '8:58 PM', '3.0'],
          ['<b>Total</b>', '', '', '<b>13.0</b>'],
        ],
      ),
    ),
    inspection: page(
      'Inspection',
      facts({ Building: 'Maple Court Offices', Score: '92 of 100' }),
      '<h2>Lobby</h2>',
      ratings(['Floors', 5], ['Glass', 4], ['Entrance mats', 5]),
      '<h2>Offices</h2>',
      ratings(['Desks and sills', 4], ['Carpet', 5], ['Waste baskets', 5]),
      '<h2>Restrooms</h2>',
      ratings(['Fixtures', 5], ['Floors', 4], ['Supplies', 5]),
    ),
  };
}
