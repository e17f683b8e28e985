import type { Provider, Type } from '@angular/core';
import { WordingLines } from '../Decision/wordingLines';
import { LineWorksheet } from './lineWorksheet';
import { Worksheet } from './worksheet';

/** For the `providers` of a trade's price screen. */
export const worksheetProviders = (sheet: Type<Worksheet>): Provider[] => [
  WordingLines,
  sheet,
  { provide: Worksheet, useExisting: sheet },
  { provide: LineWorksheet, useExisting: sheet },
];
