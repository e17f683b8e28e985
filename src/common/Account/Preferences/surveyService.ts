/*
 * Joins two server resources behind one service: the surveys, and a user's answers, which a class
 * private to this module handles. SurveyService passes the actions for the answers on under names
 * of its own, so a caller injects just one service.
 */
import { inject, Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { adds, anyRecord } from '@/common/Requests/subject';

@Injectable({ providedIn: 'root' })
class UserSurveys extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/User_Survey', ['id']);
  }

  readonly viewSurvey = this.read<object, unknown>('viewSurvey');
  readonly createSurvey = this.write<object>('create', adds);
  readonly update = this.write<object>('update', anyRecord);
}

/** Surveys, and what the user answered to them. */
@Injectable({ providedIn: 'root' })
export class SurveyService extends Resource<{ id: string }> {
  /**
   * Has to stand above the fields that read from it, since class fields are initialised in the
   * order they are written.
   */
  private readonly answers = inject(UserSurveys);

  constructor() {
    super('Janitorial/Survey', ['id']);
  }

  readonly getOpenSurveyInfo = this.read<object, unknown>('getOpenSurveyInfo');
  readonly viewSurvey = this.answers.viewSurvey;
  readonly createAnswers = this.answers.createSurvey;
  readonly updateAnswers = this.answers.update;
}
