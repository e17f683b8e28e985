/** List screens of the web site; the last one left is kept as the way back from a record. */
export const listPages: readonly string[] = [
  'member.tickets.ticketList',
  'member.tickets.templateList',
  'member.customers.tickets.ticketList',
  'member.customers.tickets.templateList',
  'member.bids.tickets.templateList',
  'member.inspections.inspectionTemplates',
  'member.customers.inspections.inspectionTemplates',
  'member.bids.inspections.inspectionTemplates',
  'member.schedules.day',
  'member.schedules.week',
  'member.schedules.month',
  'member.schedules.list',
];

/** The web site's screens that keep the draft of a new schedule; entering any other screen drops it. */
export const scheduleCreateStates: readonly string[] = [
  'member.inspections.templateDetails.detailView',
  'member.inspections.templateDetails.itemsByArea',
  'member.tickets.templateDetails.templateDetailsBody',
];
