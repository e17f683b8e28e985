/*
 * Describes the screens for bids as a table from state name to path, loader and options. The dots
 * in a name give its place in the tree: "member.bids.bid.price.tile" belongs below
 * "member.bids.bid.price", and that below "member.bids.bid". The controllers named here are
 * imported inside functions, so building the table fetches none of them. The notes screen is the
 * exception in form, as its loader is shared with the customers' table. Options declare the
 * parameters that a state takes, and some states add an onEnter handler that is tied to one of
 * these parameters.
 */
import { notes } from './customers';
import { needs, needsArea } from './needs';
import { blank, frame, screen, type StateTable } from './screen';

/**
 * Shared by the screens that work on one area of a janitorial bid: the three that add a task, a
 * custom task or an item, and the abstract parent of the tasks, items and other tabs. That parent
 * spreads it beside its own abstract flag, and the tabs themselves declare nothing. All four hold
 * the same params object, so a change here reaches every one of them. The rooms screen takes
 * areaInfo too but has its handler from needs('areaInfo') instead of needsArea, so it stays apart
 * and must be changed separately.
 */
const ofArea = { params: blank('areaInfo'), onEnter: needsArea };
/**
 * Shared by the screens that pick a task and that enter a new one, both for one selected kind of
 * work. The name selectedWork is written twice, once to declare the parameter and once for the
 * check on entering, and the two must stay the same. The work picker beside them doesn't use this,
 * because it takes the whole list as worktypes. Its handler names worktypes alone and not
 * frequencies or bidInfo, just as the one for counting panes names pane but not floors: a
 * parameter that is declared is not thereby asked for on entering.
 */
const worktypeTask = { params: blank('selectedWork'), onEnter: needs('selectedWork') };

/**
 * Abstract states can't be opened themselves; they load a controller that stands around whichever
 * child is open, so links must name a child such as "member.bids.bid.price.maid". Paths don't
 * always repeat the state's name: optionsViewJan has "/optionsJan", panesCount has "/count" and
 * areasOptionsMulti.area has "/items". The last is also the path of optionsViewJan.items, which
 * works because each belongs below a different parent. Flags that start as false are written out
 * beside the spread of blank. Checking with satisfies keeps the exact keys in the type. Every key
 * also stands in moduleTree, from which AppStateName is taken, so a new screen needs its name
 * there too.
 */
export const bids = {
  'member.bids': screen('/bids', async () => (await import('@/Member/Bids/bids')).BidsController, {
    abstract: true,
  }),
  'member.bids.select': screen(
    '/select',
    async () => (await import('@/Member/Bids/BidSelect/bidSelect')).BidSelectController,
    { params: blank('selectedModule') },
  ),
  'member.bids.create': frame('/create'),
  'member.bids.create.create': screen(
    '/create',
    async () => (await import('@/Member/Bids/Create/bidCreate')).BidCreateController,
    {
      params: { ...blank('linkType', 'linkId', 'entered'), fromBidCreate: false },
    },
  ),
  'member.bids.create.copy': screen(
    '/copy',
    async () => (await import('@/Member/Bids/Copy/bidCreateCopy')).BidCreateCopyController,
    { params: blank('bidInfo') },
  ),
  'member.bids.import': frame('/import'),
  'member.bids.import.import': screen(
    '/import',
    async () => (await import('@/Member/Bids/Import/bidImport')).BidImportController,
  ),

  'member.bids.bid': screen('/bid', async () => (await import('@/Member/Bids/Bid/bid')).BidController, {
    abstract: true,
  }),
  'member.bids.bid.info': screen(
    '/info',
    async () => (await import('@/Member/Bids/Bid/Info/info')).InfoController,
    {
      params: blank('linkType', 'linkId', 'buildingId'),
    },
  ),

  'member.bids.bid.areas': screen(
    '/areas',
    async () => (await import('@/Member/Bids/Bid/Areas/areas')).AreasController,
    { params: blank('fromExpress') },
  ),
  'member.bids.bid.rooms': screen(
    '/rooms',
    async () => (await import('@/Member/Bids/Bid/Rooms/rooms')).RoomsController,
    { params: blank('areaInfo'), onEnter: needs('areaInfo') },
  ),
  'member.bids.bid.areasForm': screen(
    '/areasForm',
    async () => (await import('@/Member/Bids/Bid/Form/areasForm')).AreasFormController,
  ),
  'member.bids.bid.express': screen(
    '/express',
    async () => (await import('@/Member/Bids/Bid/Express/express')).AreasExpressController,
  ),

  'member.bids.bid.panes': screen(
    '/panes',
    async () => (await import('@/Member/Bids/Bid/Panes/panes')).PanesController,
    { params: blank('fromExpress') },
  ),
  'member.bids.bid.panesCount': screen(
    '/count',
    async () => (await import('@/Member/Bids/Bid/Panes/Count/panesCount')).PanesCountController,
    { params: blank('pane', 'floors'), onEnter: needs('pane') },
  ),
  'member.bids.bid.panesForm': screen(
    '/panesForm',
    async () => (await import('@/Member/Bids/Bid/Panes/Form/panesForm')).PanesFormController,
    {
      params: blank('floors', 'hasPaneInfo'),
    },
  ),
  'member.bids.bid.panesNotes': screen('/panesNotes', notes, {
    params: blank('obj', 'service'),
    onEnter: needs('obj'),
  }),
  'member.bids.bid.expressPanes': screen(
    '/expressPanes',
    async () => (await import('@/Member/Bids/Bid/Panes/Express/expressPanes')).ExpressPanesController,
  ),

  'member.bids.bid.areasOptionsJan': screen(
    '/areasOptionsJan',
    async () => (await import('@/Member/Bids/Bid/OptionsJan/areasOptionsJan')).AreasOptionsJanController,
  ),
  'member.bids.bid.optionsViewJan': screen(
    '/optionsJan',
    async () => (await import('@/Member/Bids/Bid/OptionsJan/View/optionsViewJan')).OptionsViewJanController,
    { abstract: true, ...ofArea },
  ),
  'member.bids.bid.optionsViewJan.tasks': screen(
    '/tasks',
    async () =>
      (await import('@/Member/Bids/Bid/OptionsJan/Tasks/optionsJanTasks')).OptionsJanTasksController,
  ),
  'member.bids.bid.optionsViewJan.items': screen(
    '/items',
    async () =>
      (await import('@/Member/Bids/Bid/OptionsJan/Items/optionsJanItems')).OptionsJanItemsController,
  ),
  'member.bids.bid.optionsViewJan.other': screen(
    '/other',
    async () =>
      (await import('@/Member/Bids/Bid/OptionsJan/Other/optionsJanOther')).OptionsJanOtherController,
  ),
  'member.bids.bid.areasAddTask': screen(
    '/areasAddTask',
    async () => (await import('@/Member/Bids/Bid/OptionsJan/Add/areasAddTask')).AreasAddTaskController,
    ofArea,
  ),
  'member.bids.bid.areasAddCustomTask': screen(
    '/areasAddCustomTask',
    async () =>
      (await import('@/Member/Bids/Bid/OptionsJan/Add/areasAddCustomTask')).AreasAddCustomTaskController,
    ofArea,
  ),
  'member.bids.bid.areasAddItem': screen(
    '/areasAddItem',
    async () => (await import('@/Member/Bids/Bid/OptionsJan/Add/areasAddItem')).AreasAddItemController,
    ofArea,
  ),

  'member.bids.bid.areasOptionsMulti': screen(
    '/areasOptionsMulti',
    async () =>
      (await import('@/Member/Bids/Bid/OptionsMulti/areasOptionsMulti')).AreasOptionsMultiController,
    { abstract: true },
  ),
  'member.bids.bid.areasOptionsMulti.total': screen(
    '/total',
    async () =>
      (await import('@/Member/Bids/Bid/OptionsMulti/Total/optionsMultiTotal')).OptionsMultiTotalController,
    { params: blank('bidInfo') },
  ),
  'member.bids.bid.areasOptionsMulti.area': screen(
    '/items',
    async () =>
      (await import('@/Member/Bids/Bid/OptionsMulti/Area/optionsMultiArea')).OptionsMultiAreaController,
    { params: blank('bidInfo') },
  ),
  'member.bids.bid.areasOptionsMulti.work': screen(
    '/work',
    async () =>
      (await import('@/Member/Bids/Bid/OptionsMulti/Pickers/optionsMultiWork')).OptionsMultiWorkController,
    {
      params: blank('worktypes', 'frequencies', 'bidInfo'),
      onEnter: needs('worktypes'),
    },
  ),
  'member.bids.bid.areasOptionsMulti.task': screen(
    '/task',
    async () =>
      (await import('@/Member/Bids/Bid/OptionsMulti/Pickers/optionsMultiTask')).OptionsMultiTaskController,
    worktypeTask,
  ),
  'member.bids.bid.areasOptionsMulti.newTask': screen(
    '/new',
    async () =>
      (await import('@/Member/Bids/Bid/OptionsMulti/Pickers/optionsMultiTaskNew'))
        .OptionsMultiTaskNewController,
    worktypeTask,
  ),

  'member.bids.bid.price': screen(
    '/price',
    async () => (await import('@/Member/Bids/Bid/Price/price')).PriceController,
    { abstract: true, params: blank('navigateFromModal') },
  ),
  'member.bids.bid.price.carpet': screen(
    '/carpet',
    async () => (await import('@/Member/Bids/Bid/Price/Carpet/carpet')).CarpetPriceController,
  ),
  'member.bids.bid.price.construction': screen(
    '/construction',
    async () =>
      (await import('@/Member/Bids/Bid/Price/Construction/construction')).ConstructionPriceController,
  ),
  'member.bids.bid.price.disinfect': screen(
    '/disinfect',
    async () => (await import('@/Member/Bids/Bid/Price/Disinfect/disinfect')).DisinfectPriceController,
  ),
  'member.bids.bid.price.janitorial': screen(
    '/janitorial',
    async () => (await import('@/Member/Bids/Bid/Price/Janitorial/janitorial')).JanitorialPriceController,
  ),
  'member.bids.bid.price.maid': screen(
    '/maid',
    async () => (await import('@/Member/Bids/Bid/Price/Maid/maid')).MaidPriceController,
  ),
  'member.bids.bid.price.moving': screen(
    '/moving',
    async () => (await import('@/Member/Bids/Bid/Price/Moving/moving')).MovingPriceController,
  ),
  'member.bids.bid.price.tile': screen(
    '/tile',
    async () => (await import('@/Member/Bids/Bid/Price/Tile/tile')).TilePriceController,
  ),
  'member.bids.bid.price.window': screen(
    '/window',
    async () => (await import('@/Member/Bids/Bid/Price/Window/window')).WindowPriceController,
  ),

  'member.bids.bid.proposal': screen(
    '/proposal',
    async () => (await import('@/Member/Bids/Bid/Proposal/proposal')).ProposalController,
    {
      params: {
        ...blank('newTicketTemplateId', 'newInspectionTemplateId', 'emailHistoryId', 'fromEmail'),
        openSystem: false,
        openService: false,
      },
    },
  ),
  'member.bids.bid.proposal2': screen(
    '/proposal2',
    async () => (await import('@/Member/Bids/Bid/Proposal/proposal2')).Proposal2Controller,
    {
      params: blank('emailHistoryId', 'fromEmail'),
    },
  ),
  'member.bids.bid.proposalOptions': screen(
    '/proposalOptions',
    async () => (await import('@/Member/Bids/Bid/ProposalOptions/proposalOptions')).ProposalOptionsController,
    { params: blank('id') },
  ),
  'member.bids.bid.preview': screen(
    '/preview',
    async () => (await import('@/Member/Bids/Bid/Preview/preview')).PreviewController,
    { params: blank('proposal', 'measurement', 'workspecs', 'taskView') },
  ),
  'member.bids.bid.followUp': screen(
    '/followUp',
    async () => (await import('@/Member/Bids/Bid/FollowUp/followUp')).BidsFollowUpController,
    { params: { emailHistoryId: null, showFollowUpModal: false } },
  ),
} satisfies StateTable;
