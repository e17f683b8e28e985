import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';

/** The dates are ISO 8601 texts, or empty. */
export interface UserStats {
  reviewedApp: number | string;
  appLoginFirstFormatted: string;
  appLoginLastFormatted: string;
}

/** When the user first used the app and was last asked to rate it. */
@Injectable({ providedIn: 'root' })
export class UserStatsService extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/UserStats', ['id']);
  }

  readonly getUserStatsForUser = this.read<{ userAccessId: string }, UserStats>('getUserStatsForUser');
  /** Records that the user was asked just now. */
  readonly updateAppLoginLast = this.write<{ userAccessId: string }>('updateAppLoginLast', ['userAccessId']);
  readonly updateReviewedApp = this.write<{ userAccessId: string }>('updateReviewedApp', ['userAccessId']);
  readonly getSurveyResponse = this.read<object, unknown>('getSurveyResponse');
  readonly setSurveyResponse = this.write<object>('setSurveyResponse', anyRecord);
}
