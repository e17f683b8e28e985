import type { LocalTable } from '@/offline/localRows';

/** `name` is the photo's file on the device. */
export const historyImageTable: LocalTable = {
  name: 'InspectionImage',
  id: 'localImageId',
  columns: ['localHistoryId', 'historyId', 'name'],
  parent: { name: 'InspectionHistory', localKey: 'localHistoryId', serverKey: 'historyId' },
};

/** `date` is in Unix seconds, here and below. */
export const historyTable: LocalTable = {
  name: 'InspectionHistory',
  id: 'id',
  columns: ['inspectionId', 'userId', 'userAccessId', 'historyType', 'comment', 'date'],
  children: [historyImageTable],
};

export const itemImageTable: LocalTable = {
  name: 'InspectionInspectImage',
  id: 'id',
  columns: ['inspectToItemId', 'localInspectToItemId', 'name'],
  parent: {
    name: 'InspectionInspectToItem',
    localKey: 'localInspectToItemId',
    serverKey: 'inspectToItemId',
  },
};

export const ratedItemTable: LocalTable = {
  name: 'InspectionInspectToItem',
  id: 'id',
  columns: ['localInspectId', 'inspectId', 'itemId', 'comment', 'ratingsId', 'ratingLevelsId'],
  parent: { name: 'InspectionInspect', localKey: 'localInspectId', serverKey: 'inspectId' },
  children: [itemImageTable],
};

export const inspectTable: LocalTable = {
  name: 'InspectionInspect',
  id: 'id',
  columns: ['inspectionId', 'name', 'inspectionAreaId', 'areaScore', 'isDeficient'],
  children: [ratedItemTable],
};

/** One row for each inspection. The pictures are files, by signer and inspection. */
export const signatureTable: LocalTable = {
  name: 'InspectionSignature',
  id: 'id',
  columns: [
    'inspectionId',
    'inspectorName',
    'inspectorTime',
    'cleanerName',
    'cleanerTime',
    'customerName',
    'customerTime',
  ],
};

/**
 * Requests for the ticket of an inspection. `formerTicketId` is the one that it had then, empty for none; null in rows of
 * earlier versions.
 */
export const ticketRequestTable: LocalTable = {
  name: 'InspectionTicket',
  id: 'id',
  columns: ['inspectionId', 'userId', 'userAccessId', 'date', 'formerTicketId'],
};
