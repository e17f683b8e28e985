import { needs } from './needs';
import { blank, placeholder, screen, type LoadScreen, type StateTable } from './screen';

const imageView: LoadScreen = async () => (await import('@/Member/Images/imageView')).ImageViewController;
const inspectImageGallery = placeholder;
const inspectImageView = placeholder;

const inspect = blank('inspectionId', 'inspectionStatus', 'inspectItemId', 'localInspectItemId');
const gallery = { params: { ...inspect, ...blank('updateData', 'imageList'), allowCapture: false } };
const view = { params: { ...inspect, imageData: null } };

export const images = {
  'member.imageGallery': screen('/imageGallery', placeholder, {
    params: blank('id', 'localId', 'type', 'typeData', 'imageList', 'readOnly'),
  }),
  'member.imageGalleryView': screen('/imageGalleryView', placeholder, {
    params: blank('itemId', 'localItemId', 'historyEntry', 'type', 'status'),
  }),
  'member.imageView': screen('/imageView', imageView, {
    params: blank('imageData', 'itemId', 'localItemId', 'type', 'status', 'readOnly'),
    onEnter: needs('imageData'),
  }),
  'member.imageViewFromSrc': screen('/imageViewFromSrc', placeholder, {
    params: { imageList: null, index: 0 },
  }),

  'member.inspectImageGallery': screen('/inspectImageGallery', inspectImageGallery, gallery),
  'member.inspectImageView': screen('/inspectImageView', inspectImageView, view),
  'member.inspections.detail.inspectImageGallery': screen(
    '/inspectImageGallery',
    inspectImageGallery,
    gallery,
    'inspectionTab',
  ),
  'member.inspections.detail.inspectImageView': screen(
    '/inspectImageView',
    inspectImageView,
    view,
    'inspectionTab',
  ),
} satisfies StateTable;
