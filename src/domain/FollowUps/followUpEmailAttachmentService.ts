import { Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';
import { withoutNulls } from './withoutNulls';

/** A file that goes out with a scheduled follow-up. The app adds and removes none. */
export interface FollowUpAttachment {
  id: string;
  followUpId: Id;
  name: string;
}

@Injectable({ providedIn: 'root' })
export class FollowUpEmailAttachmentService extends Resource<FollowUpAttachment> {
  constructor() {
    super('Janitorial/FollowUpEmailAttachment', ['id', 'followUpId', 'name']);
  }

  readonly getAttachmentInfo = this.read<{ followUpId: Id }, FollowUpAttachment[]>('getAttachmentInfo');

  override createFrom(attachment: Partial<FollowUpAttachment>): Partial<FollowUpAttachment> {
    return super.createFrom(withoutNulls(attachment));
  }
}
