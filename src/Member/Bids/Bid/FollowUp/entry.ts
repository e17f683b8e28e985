import { changedNames, withPartners } from '@/common/Forms/changedFields';
import type { WallClockDate } from '@/common/Time/wallClock';
import type { FollowUpSchedule } from '@/domain/FollowUps/followUp';
import type { FollowUpType } from '@/domain/FollowUps/followUpTitles';
import type { Template } from './template';

/** One follow-up of the bid: its e-mail, its schedule, and the schedule as it is stored. */
export interface Entry {
  type: FollowUpType;
  template: Template;
  info: FollowUpSchedule;
  stored: FollowUpSchedule;
  /** The server may have taken these fields, so that undoing such an edit is a change too. */
  unclear?: readonly string[];
}

/** It can be scheduled and sent only once the bid has a row of both kinds. */
export const hasRows = ({ template, info }: Entry): boolean => template.id != null && info.id != null;

export function isChanged({ info, stored, unclear }: Entry): boolean {
  const fields = Object.keys(info) as (keyof FollowUpSchedule)[];
  return !!unclear?.length || fields.some((field) => String(info[field]) !== String(stored[field]));
}

/** The entry as it was read anew, with what was entered here since the older one. */
export function withEntered(latest: Entry, entry: Entry): Entry {
  const { info, stored, unclear = [] } = entry;
  // Of a follow-up that was removed meanwhile, an edit keeps the whole schedule that is on show.
  const isAnew = latest.info.id == null && isChanged(entry);
  const entered = isAnew ? info : withPartners(info, [...changedNames(info, stored), ...unclear]);
  return { ...latest, info: { ...latest.info, ...entered, id: latest.info.id }, unclear };
}

/** Ticked again after its day, a follow-up needs a new one. */
export function withSelected(
  info: FollowUpSchedule,
  selected: boolean,
  tomorrow: WallClockDate,
): FollowUpSchedule {
  const isPast = info.sendDate !== null && info.sendDate < tomorrow;
  return { ...info, selected, sendDate: selected && isPast ? null : info.sendDate };
}

export function dateProblem({ selected, sendDate }: FollowUpSchedule, tomorrow: WallClockDate): string {
  if (!selected) return '';
  if (!sendDate) return 'Enter Date';
  return sendDate < tomorrow ? 'Date Must Be Tomorrow Or Later' : '';
}
