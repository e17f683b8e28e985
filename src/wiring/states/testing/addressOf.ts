// Where a URL isn't its state's name with slashes for dots.
const ownAddress: Record<string, string> = {
  'authenticate.login': '/login',
  'authenticate.recover': '/recover',
  'registration.returning': '/registration/mobile_return',
  'registration.welcome': '/registration/welcome/mobile_success',
  'member.customers.select': '/member/customers',
  'member.customers.customer.info': '/member/customers/customerInfo',
  'member.prospects.select': '/member/prospects',
  'member.inspections.inspectionListHeader': '/member/inspections/inspectionListTestHeader',
  'member.inspections.detail.signatureEntry': '/member/inspections/detail/entry',
  'member.review.inspection': '/member/review/inspection/2',
  'member.alerts.detail': '/member/alerts/details',
  'member.schedules.alerts.detail': '/member/schedules/alerts/details',
  'member.schedules.timesheet.detail': '/member/schedules/timesheet/details',
  'member.bids.bid.panesCount': '/member/bids/bid/count',
  'member.bids.bid.areasOptionsMulti.area': '/member/bids/bid/areasOptionsMulti/items',
  'member.bids.bid.areasOptionsMulti.newTask': '/member/bids/bid/areasOptionsMulti/new',
};

/** The URL that bookmarks and the web site's pages know a screen by. */
export const addressOf = (name: string): string =>
  ownAddress[name] ??
  '/' +
    name
      .replace('.optionsViewJan.', '.optionsJan.')
      .replace(/\.(customer|prospect)\./, '.')
      .replaceAll('.', '/');
