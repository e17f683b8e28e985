/** URLs that redirect to another one. The query is dropped. */
const areas = {
  '/member/bids': '/member/bids/select',
  '/member/checklists': '/member/checklists/list/checklists',
  '/member/checklists/list': '/member/checklists/list/checklists',
  '/member/combined': '/member/combined/proposal',
  '/member/inspections': '/member/inspections/inspectionList',
  '/member/supervisor': '/member/supervisor/settings',
  '/member/tickets': '/member/tickets/list',
  '/member/tickets/ticket': '/member/tickets/list',
};
/**
 * Gives each area a second entry, such as /member/bids/ to /member/bids/select, because the rules
 * match the whole path.
 */
const withSlash = Object.entries(areas).map(([from, to]) => [`${from}/`, to]);

/**
 * The last three only drop the slash, as their targets are screens themselves. configureRouter
 * turns each pair into a rule.
 */
export const redirects: Record<string, string> = {
  ...areas,
  ...Object.fromEntries(withSlash),
  '/login/': '/login',
  '/member/customers/bids/': '/member/customers/bids',
  '/member/prospects/bids/': '/member/prospects/bids',
};
