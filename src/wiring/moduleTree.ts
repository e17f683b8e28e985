/** The states that a module registers; or these as `states`, and by their names the modules below it. */
export type Module = readonly string[] | { readonly [name: string]: Module };

/** The modules of the app. */
export const moduleTree = {
  'sv.mobile.Member': {
    states: ['member'],
    Home: ['member.home'],
    Utils: { LocalStorage: [] },
    Tickets: {
      states: ['member.tickets'],
      Ticket: {
        states: ['member.tickets.ticket'],
        TicketInfo: ['member.tickets.ticket.ticketInfo', 'member.tickets.ticket.assign'],
        TicketAreas: ['member.tickets.ticket.ticketAreas'],
        TicketWorktypes: ['member.tickets.ticket.ticketWorktypes'],
        TicketHistory: ['member.tickets.ticket.ticketHistory'],
        TicketImages: ['member.tickets.ticket.ticketImages'],
        TicketNotes: ['member.tickets.ticket.ticketNotes'],
        TicketTime: ['member.tickets.ticket.ticketTime'],
        TicketComment: ['member.tickets.ticket.ticketComment'],
        TicketInspects: {
          TicketInspectView: ['member.tickets.ticket.ticketInspectView'],
          TicketInspectList: ['member.tickets.ticket.ticketInspectList'],
        },
      },
      TicketCreate: ['member.tickets.ticketCreate'],
      TicketList: ['member.tickets.listHeader', 'member.tickets.list'],
      TemplateCreate: ['member.tickets.templateCreate'],
      Checklists: [
        'member.tickets.checklists',
        'member.tickets.checklists.list',
        'member.tickets.checklists.list.checklists',
        'member.tickets.checklists.list.results',
        'member.tickets.checklists.list.inProgress',
      ],
    },
    Checklists: {
      states: ['member.checklists'],
      List: {
        states: ['member.checklists.list'],
        Checklists: ['member.checklists.list.checklists'],
        InProgress: ['member.checklists.list.inProgress'],
        Results: ['member.checklists.list.results'],
      },
      Details: {
        states: ['member.checklists.details'],
        Areas: ['member.checklists.details.areas'],
        Tasks: ['member.checklists.details.tasks'],
      },
    },
    Customers: {
      states: ['member.customers'],
      Customer: {
        states: [
          'member.customers.customer',
          'member.customers.customer.bids',
          'member.customers.customer.notes',
          'member.customers.customer.building',
        ],
        Tickets: ['member.customers.customer.tickets', 'member.customers.customer.tickets.list'],
        CustomerInfo: ['member.customers.customer.info'],
        Inspections: {
          states: ['member.customers.customer.inspections'],
          List: ['member.customers.customer.inspections.list'],
          Review: ['member.customers.customer.inspections.review'],
        },
        Checklists: [
          'member.customers.customer.checklists',
          'member.customers.customer.checklists.list',
          'member.customers.customer.checklists.list.checklists',
          'member.customers.customer.checklists.list.inProgress',
          'member.customers.customer.checklists.list.results',
        ],
      },
      CustomerSelect: ['member.customers.select'],
      Create: ['member.customers.create'],
    },
    Prospects: {
      states: ['member.prospects', 'member.prospects.select', 'member.prospects.create'],
      Prospect: [
        'member.prospects.prospect',
        'member.prospects.prospect.bids',
        'member.prospects.prospect.info',
      ],
    },
    Inspections: {
      states: ['member.inspections', 'member.inspections.create'],
      InspectionList: ['member.inspections.inspectionListHeader', 'member.inspections.inspectionList'],
      InspectionDetail: {
        states: [
          'member.inspections.detail',
          'member.inspections.detail.signature',
          'member.inspections.detail.signatureEntry',
          'member.inspections.detail.time',
          'member.inspections.detail.comment',
        ],
        InspectionInfo: ['member.inspections.detail.info', 'member.inspections.detail.assign'],
        InspectionAreas: ['member.inspections.detail.areas'],
        InspectionHistory: ['member.inspections.detail.history'],
        Inspect: {
          InspectForm: [
            'member.inspections.detail.inspectForm',
            'member.inspections.detail.inspectImageGallery',
            'member.inspections.detail.inspectImageView',
          ],
          InspectList: ['member.inspections.detail.inspectList'],
        },
      },
      TemplateCreate: ['member.inspections.templateCreate'],
    },
    Email: ['member.email', 'member.viewEmail'],
    Review: { states: ['member.review'], Inspection: ['member.review.inspection'] },
    Schedules: {
      states: ['member.schedules'],
      Schedule: ['member.schedules.schedule', 'member.schedules.schedule.list'],
      Timesheet: [
        'member.schedules.timesheet',
        'member.schedules.timesheet.list',
        'member.schedules.timesheet.detail',
      ],
      Alert: ['member.schedules.alerts', 'member.schedules.alerts.list', 'member.schedules.alerts.detail'],
      Supervisor: ['member.schedules.supervisor', 'member.schedules.supervisor.contact'],
      Employees: ['member.schedules.employees'],
    },
    Alerts: { states: ['member.alerts', 'member.alerts.list'], Detail: ['member.alerts.detail'] },
    FollowUp: ['member.followUp', 'member.followUp.scheduled', 'member.followUp.sent'],
    Supervisor: {
      states: ['member.supervisor'],
      Settings: { states: ['member.supervisor.settings'], Contact: ['member.supervisor.contact'] },
    },
    Bids: {
      states: ['member.bids'],
      Select: ['member.bids.select'],
      Bid: {
        states: ['member.bids.bid'],
        Info: ['member.bids.bid.info'],
        Areas: ['member.bids.bid.areas'],
        AreasForm: ['member.bids.bid.areasForm'],
        AreasOptionsJan: ['member.bids.bid.areasOptionsJan'],
        AreasAddCustomTask: ['member.bids.bid.areasAddCustomTask'],
        AreasAddItem: ['member.bids.bid.areasAddItem'],
        AreasAddTask: ['member.bids.bid.areasAddTask'],
        OptionsViewJan: {
          states: ['member.bids.bid.optionsViewJan'],
          Tasks: ['member.bids.bid.optionsViewJan.tasks'],
          Items: ['member.bids.bid.optionsViewJan.items'],
          Other: ['member.bids.bid.optionsViewJan.other'],
        },
        AreasOptionsMulti: {
          states: ['member.bids.bid.areasOptionsMulti'],
          Total: ['member.bids.bid.areasOptionsMulti.total'],
          Area: ['member.bids.bid.areasOptionsMulti.area'],
          Work: ['member.bids.bid.areasOptionsMulti.work'],
          Task: ['member.bids.bid.areasOptionsMulti.task'],
          NewTask: ['member.bids.bid.areasOptionsMulti.newTask'],
        },
        Panes: ['member.bids.bid.panes'],
        PanesCount: ['member.bids.bid.panesCount'],
        PanesForm: ['member.bids.bid.panesForm'],
        PanesNotes: ['member.bids.bid.panesNotes'],
        Rooms: ['member.bids.bid.rooms'],
        Express: ['member.bids.bid.express'],
        ExpressPanes: ['member.bids.bid.expressPanes'],
        FollowUp: ['member.bids.bid.followUp'],
        Price: {
          states: ['member.bids.bid.price'],
          Janitorial: ['member.bids.bid.price.janitorial'],
          Construction: ['member.bids.bid.price.construction'],
          Tile: ['member.bids.bid.price.tile'],
          Moving: ['member.bids.bid.price.moving'],
          Carpet: ['member.bids.bid.price.carpet'],
          Maid: ['member.bids.bid.price.maid'],
          Window: ['member.bids.bid.price.window'],
          Disinfect: ['member.bids.bid.price.disinfect'],
        },
        Proposal: ['member.bids.bid.proposal', 'member.bids.bid.proposal2'],
        Preview: ['member.bids.bid.preview'],
        ProposalOptions: ['member.bids.bid.proposalOptions'],
      },
      Create: {
        states: ['member.bids.create'],
        Create: ['member.bids.create.create'],
        Copy: ['member.bids.create.copy'],
      },
      Import: { states: ['member.bids.import'], Import: ['member.bids.import.import'] },
    },
    Employees: ['member.employees'],
    Combined: {
      states: ['member.combined'],
      Proposal: ['member.combined.proposal'],
      Preview: ['member.combined.preview'],
    },
    View: ['member.view', 'member.viewSelect'],
    Language: ['member.language'],
    ContactUs: ['member.contactUs'],
  },
  'sv.mobile.Authenticate': {
    states: ['authenticate'],
    Login: ['authenticate.login'],
    Recover: ['authenticate.recover'],
  },
  'sv.mobile.EmptyState': ['emptyState'],
  'sv.common': {
    Utils: [],
    Error: ['error'],
    Inspections: { Inspection: { Inspect: [] } },
    Images: [
      'member.imageGallery',
      'member.imageGalleryView',
      'member.imageView',
      'member.imageViewFromSrc',
      'member.inspectImageGallery',
      'member.inspectImageView',
    ],
    Bids: [],
  },
} as const satisfies Module;

/**
 * Tells the two forms of a module apart. Array.isArray alone narrows to a mutable array, which
 * TypeScript doesn't match with a readonly one, so after a "no" the compiler would still reckon
 * with a list. The declared predicate settles both branches: after a "yes" the module is a
 * readonly list of names, and after a "no" it is the object form, which statesOf can then take
 * apart. The compiler believes the predicate without checking it against the test, so the two must
 * change together if Module ever gets a third form.
 */
const isList = (module: Module): module is readonly string[] => Array.isArray(module);

/**
 * The states of a module and of all below it. Parents come first: the router looks again for the parent of every
 * state that came too early whenever another one is registered.
 */
export function statesOf(module: Module): string[] {
  // The recursion ends here, because a list has no modules below it. The own states of an object
  // arrive here too, since they are handed to statesOf as one more list. The copy turns the
  // readonly list into an array that the caller may change without touching the tree. An empty
  // list, like that of LocalStorage, gives an empty array and so adds nothing. Names keep the
  // order in which they are written: FollowUp gives "member.followUp" before
  // "member.followUp.scheduled" and "member.followUp.sent". Within a list the order is therefore
  // up to whoever edits the tree, and a parent must be written before its children.
  if (isList(module)) return [...module];
  // The key "states" is reserved for a module's own names, so no module below can be called that.
  // Modules that only group others, such as TicketInspects or the root of the tree, leave it out.
  // Without the default, undefined would reach statesOf, which would throw when it tries to take
  // it apart. The rest pattern leaves "states" out of the modules below; otherwise its names would
  // come twice. A misspelt key would not fail here: its names would count as a module below and
  // come in the place where the key is written, perhaps after their children.
  const { states = [], ...below } = module;
  // Own states go first, wherever the key stands in the object, and then the modules below in the
  // order in which they are written. Each call returns a flat list, so the one level that flatMap
  // removes is enough at every depth. The Supervisor module directly below "sv.mobile.Member"
  // gives "member.supervisor", then from Settings "member.supervisor.settings", then from Contact
  // "member.supervisor.contact". Nothing removes duplicates, so a name written twice in the tree
  // comes out twice. The function goes to flatMap as it is, which also passes an index and the
  // array; a second parameter added to statesOf would receive that index.
  return [states, ...Object.values(below)].flatMap(statesOf);
}
