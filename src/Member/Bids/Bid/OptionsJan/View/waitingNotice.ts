import type { WaitingWork } from '@/domain/Bids/Areas/areaAdds';

const counted = (count: number, noun: string) => count && `${count} added ${noun}${count > 1 ? 's' : ''}`;

/** Says what the lists lack until the queue has been sent, so that nobody enters it again. Empty if nothing. */
export function waitingNotice({ tasks, items, hasNewFrequency }: WaitingWork): string {
  const added = [counted(tasks, 'task'), counted(items, 'item')].filter(Boolean).join(' and ');
  return [
    added && `${added} ${tasks + items > 1 ? 'are' : 'is'} listed after the next sync.`,
    hasNewFrequency && 'The tasks follow the new frequency after the next sync.',
  ]
    .filter(Boolean)
    .join(' ');
}
