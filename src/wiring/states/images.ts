/*
 * Declares the router states that show images, as single views and as galleries. The same few
 * screens serve several states, which differ in their parameters and in what they refuse to open
 * without. The images of an inspection item can be opened directly below member or as a child of
 * the inspection's details.
 */
import { needs } from './needs';
import { blank, screen, type LoadScreen, type StateTable } from './screen';

const imageView: LoadScreen = async () => (await import('@/Member/Images/imageView')).ImageViewController;
const imageGallery: LoadScreen = async () =>
  (await import('@/Member/Images/imageGallery')).ImageGalleryController;
const imageGalleryView: LoadScreen = async () =>
  (await import('@/Member/Images/imageGalleryView')).ImageGalleryViewController;
const imageViewFromSrc: LoadScreen = async () =>
  (await import('@/Member/Images/imageViewFromSrc')).ImageViewFromSrcController;

const inspect = blank('inspectionId', 'inspectionStatus', 'inspectItemId', 'localInspectItemId');
/**
 * One of the two ids is enough, so an item that has only a local id opens as well. The check is
 * for truthy values: an id of 0 counts as missing.
 */
const gallery = {
  params: { ...inspect, ...blank('imageList'), allowCapture: false },
  onEnter: needs('inspectItemId', 'localInspectItemId'),
};
const view = { params: { ...inspect, imageData: null }, onEnter: needs('imageData') };

/**
 * An empty imageList still passes its check in imageViewFromSrc, since an empty array is truthy.
 * The two states below member.inspections.detail reuse the parameters and hooks of their twins,
 * but the hook of the details runs first and the inspection stays entered around them.
 */
export const images = {
  'member.imageGallery': screen('/imageGallery', imageGallery, {
    params: blank('id', 'localId', 'type', 'typeData', 'imageList', 'readOnly'),
    onEnter: needs('id', 'localId'),
  }),
  'member.imageGalleryView': screen('/imageGalleryView', imageGalleryView, {
    params: blank('itemId', 'localItemId', 'historyEntry', 'type', 'status'),
    onEnter: needs('historyEntry'),
  }),
  'member.imageView': screen('/imageView', imageView, {
    params: blank('imageData', 'itemId', 'localItemId', 'type', 'status', 'readOnly'),
    onEnter: needs('imageData'),
  }),
  'member.imageViewFromSrc': screen('/imageViewFromSrc', imageViewFromSrc, {
    params: { imageList: null, index: 0 },
    onEnter: needs('imageList'),
  }),

  'member.inspectImageGallery': screen('/inspectImageGallery', imageGallery, gallery),
  'member.inspectImageView': screen('/inspectImageView', imageView, view),
  'member.inspections.detail.inspectImageGallery': screen(
    '/inspectImageGallery',
    imageGallery,
    gallery,
    'inspectionTab',
  ),
  'member.inspections.detail.inspectImageView': screen('/inspectImageView', imageView, view, 'inspectionTab'),
} satisfies StateTable;
