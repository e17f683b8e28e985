/*
 * Declares the router states of inspections: the lists, the create screens, the details with their
 * tabs, and the inspections and reviews of a customer. The details are an abstract parent whose
 * entry hook makes sure that an inspection is named and then has a loader enter it. The tabs
 * depend on that hook, because it finishes before they are entered. Moving from tab to tab keeps
 * the parent, so the inspection is not loaded again.
 */
import { Injector } from '@angular/core';
import type { Transition } from '@uirouter/angular';
import { inspViewAttachConst } from '../storageKeys';
import { assign, assignState } from './employees';
import { needs, needsOrStored, needsReviewAccess } from './needs';
import { blank, frame, screen, type LoadScreen, type ScreenState, type StateTable } from './screen';

/**
 * Serves both the general list and the one below a customer, so a change to this screen shows in
 * both places.
 */
const inspectionList: LoadScreen = async () =>
  (await import('@/Member/Inspections/List/inspectionList')).InspectionListController;
const groupedList: LoadScreen = async () =>
  (await import('@/Member/Inspections/GroupedList/inspectionListHeader')).InspectionListHeaderController;
/**
 * Puts a screen into the view named inspectionTab. A child of the details declared with plain
 * screen and no slot would not land there.
 */
const tab = (url: string, load: LoadScreen, more?: ScreenState) => screen(url, load, more, 'inspectionTab');

/** The inspection screen is entered only with its inspection. */
async function loadInspection(change: Transition) {
  // After a visit to the web site only the stored id is left. With 7 stored and no parameters this
  // gives a redirect with inspectionId 7, and the hook then runs again for the new entry. By then
  // the stored id is used up and the parameter passes the check, so the redirect happens once.
  const named = await needsOrStored(inspViewAttachConst, 'inspectionId', 'inspectionData')(change);
  // Only true means that the inspection is named. A false cancels the entry while the user is led
  // back, and a redirect replaces it, so both must reach the router unchanged and nothing may be
  // loaded for them.
  if (named !== true) return named;
  const { InspectionLoader } = await import('@/Member/Inspections/InspectionDetail/inspectionLoader');
  // The loader's answer becomes the result of the hook, so the details and the tab below them wait
  // for it.
  return change.injector().getNative<Injector>(Injector).get(InspectionLoader).enter(change);
}

/**
 * Tabs with a record of their own check it in addition to the parent's hook: assign needs an
 * assignedId and signatureEntry a selectedSigType. A customer's review asks for a right instead of
 * a record, since its URL can be typed by anybody who is signed in.
 */
export const inspections = {
  'member.inspections': frame('/inspections'),
  'member.inspections.create': screen(
    '/create',
    async () => (await import('@/Member/Inspections/Create/inspectionCreate')).InspectionCreateController,
    { params: blank('customerId') },
  ),
  'member.inspections.templateCreate': screen(
    '/templateCreate?module&page&bidId',
    async () =>
      (await import('@/Member/Tickets/TemplateCreate/inspectionTemplateCreate'))
        .InspectionTemplateCreateController,
  ),
  'member.inspections.inspectionList': screen('/inspectionList', inspectionList),
  'member.inspections.inspectionListHeader': screen('/inspectionListTestHeader', groupedList),

  'member.inspections.detail': screen(
    '/detail',
    async () =>
      (await import('@/Member/Inspections/InspectionDetail/inspectionDetail')).InspectionDetailController,
    {
      abstract: true,
      params: blank('inspectionId', 'inspectionData', 'fromTicket'),
      onEnter: loadInspection,
    },
  ),
  'member.inspections.detail.info': tab(
    '/info',
    async () =>
      (await import('@/Member/Inspections/InspectionDetail/Info/inspectionInfo')).InspectionInfoController,
  ),
  'member.inspections.detail.assign': tab('/assign', assign, assignState),
  'member.inspections.detail.areas': tab(
    '/areas',
    async () =>
      (await import('@/Member/Inspections/InspectionDetail/Areas/inspectionAreas')).InspectionAreasController,
  ),
  'member.inspections.detail.inspectList': tab(
    '/inspectList',
    async () =>
      (await import('@/Member/Inspections/InspectionDetail/Inspect/inspectList')).InspectListController,
  ),
  'member.inspections.detail.inspectForm': tab(
    '/inspectForm',
    async () =>
      (await import('@/Member/Inspections/InspectionDetail/Inspect/inspectForm')).InspectFormController,
  ),
  'member.inspections.detail.history': tab(
    '/history',
    async () =>
      (await import('@/Member/Inspections/InspectionDetail/History/inspectionHistory'))
        .InspectionHistoryController,
  ),
  'member.inspections.detail.comment': tab(
    '/comment',
    async () =>
      (await import('@/Member/Inspections/InspectionDetail/Comment/inspectionComment'))
        .InspectionCommentController,
    {
      params: blank('id', 'localId', 'type', 'comment', 'historyId', 'localHistoryId', 'status'),
    },
  ),
  'member.inspections.detail.signature': tab(
    '/signature',
    async () =>
      (await import('@/Member/Inspections/InspectionDetail/Sign/inspectionSign')).InspectionSignController,
  ),
  'member.inspections.detail.signatureEntry': tab(
    '/entry',
    async () =>
      (await import('@/Member/Inspections/InspectionDetail/Sign/inspectionSignEntry'))
        .InspectionSignEntryController,
    { params: blank('selectedSigType'), onEnter: needs('selectedSigType') },
  ),
  'member.inspections.detail.time': tab(
    '/time',
    async () =>
      (await import('@/Member/Inspections/InspectionDetail/Time/inspectionTime')).InspectionTimeController,
  ),

  'member.customers.customer.inspections': screen(
    '/inspections',
    async () =>
      (await import('@/Member/Customers/Customer/CustomerInspections/customerInspections'))
        .CustomerInspectionsController,
    { abstract: true },
  ),
  'member.customers.customer.inspections.list': screen('/list', inspectionList),
  'member.customers.customer.inspections.review': screen(
    '/review',
    async () =>
      (await import('@/Member/Customers/Customer/CustomerInspections/Review/inspectionReview'))
        .InspectionReviewController,
    // `choice` is what the user had picked when they left the tab.
    {
      params: blank('emailHistoryId', 'historyScrollPos', 'inspectionId', 'choice'),
      onEnter: needsReviewAccess,
    },
  ),
} satisfies StateTable;
