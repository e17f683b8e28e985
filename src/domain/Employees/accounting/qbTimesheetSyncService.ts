import { Injectable } from '@angular/core';
import { stateCode } from './stateCode';

/** Where a field goes in the accounting package's object. Each list has one entry. */
export interface QBTarget {
  keys: [string];
  /** One level further down. */
  subKeys?: [string];
  /** Longest text that the package takes; 0 for dates, numbers and references. */
  truncate: [number];
}

const to = (key: string, length: number, subKey?: string): QBTarget => ({
  keys: [key],
  ...(subKey && { subKeys: [subKey] }),
  truncate: [length],
});

/** How employees and timesheets are written in the accounting package. */
@Injectable({ providedIn: 'root' })
export class QBTimesheetSyncService {
  readonly StateToQBShorthand = stateCode;

  /**
   * A timesheet as a TimeActivity. The times are left out: those of a TimeActivity must lie on one day, and a night
   * shift's don't.
   */
  SVtoQBMap(): Map<string, QBTarget> {
    return new Map([
      ['inDate', to('TxnDate', 0)],
      ['hoursWorked', to('Hours', 0)],
      ['minutesWorked', to('Minutes', 0)],
      ['timesheetInfo', to('Description', 4000)],
      ['employeeQBId', to('EmployeeRef', 0, 'value')],
    ]);
  }

  SVtoQBEmployeeMap(): Map<string, QBTarget> {
    return new Map([
      ['firstName', to('GivenName', 100)],
      ['lastName', to('FamilyName', 100)],
      ['email', to('PrimaryEmailAddr', 100, 'Address')],
      ['mobile', to('Mobile', 20, 'FreeFormNumber')],
      ['street', to('PrimaryAddr', 500, 'Line1')],
      ['city', to('PrimaryAddr', 255, 'City')],
      ['state', to('PrimaryAddr', 255, 'CountrySubDivisionCode')],
      ['zip', to('PrimaryAddr', 30, 'PostalCode')],
    ]);
  }
}
