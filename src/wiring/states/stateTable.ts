import type { AppStateName } from '../stateName';
import { alerts } from './alerts';
import { authenticate } from './authenticate';
import { bids } from './bids';
import { checklists } from './checklists';
import { combined } from './combined';
import { customers } from './customers';
import { email } from './email';
import { employeeStates } from './employees';
import { general } from './general';
import { images } from './images';
import { inspections } from './inspections';
import { review } from './review';
import { schedules } from './schedules';
import type { ScreenState } from './screen';
import { supervisor } from './supervisor';
import { tickets } from './tickets';

/** Every state of the app by its name. */
export const stateTable = {
  ...authenticate,
  ...general,
  ...employeeStates,
  ...customers,
  ...tickets,
  ...checklists,
  ...inspections,
  ...review,
  ...bids,
  ...combined,
  ...email,
  ...images,
  ...schedules,
  ...supervisor,
  ...alerts,
} satisfies Record<AppStateName, ScreenState>;
