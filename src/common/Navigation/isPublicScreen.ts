type Params = Record<string, unknown>;

/**
 * The one screen below `member` that is for everybody: the performance review, when a customer opens it from an
 * e-mail. Users come to it from a screen, which says so in the parameters.
 */
export const isPublicScreen = (name: string | undefined, params: Params): boolean =>
  name === 'member.review.inspection' && !params['fromView'] && !params['fromHistory'];
