import { inject } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import type { Id } from '@/common/Requests/resource';
import type { ImageRow } from '@/domain/Images/galleryImage';
import type { GalleryParams } from '@/domain/Images/imageScreens';
import type { StateName } from '@/wiring/stateName';

interface RatedItemParams {
  inspectItemId: Id | null;
  localInspectItemId: number | null;
  inspectionId: Id | null;
  inspectionStatus: string | null;
  allowCapture: boolean;
  imageList: ImageRow[] | null;
}

interface GalleryScreen extends GalleryParams {
  viewer: StateName;
  /** What the viewer gets beside the photo. */
  viewerParams: object;
}

/** The photos of a rated item are shown by the same screen as all others, under parameters of their own. */
export function readGalleryParams(): GalleryScreen {
  const { current, params } = inject(UIRouterGlobals);
  const state = current.name ?? '';
  if (!state.endsWith('.inspectImageGallery')) {
    const own = { ...params } as unknown as GalleryParams;
    const { id: itemId, localId: localItemId, type, readOnly } = own;
    return { ...own, viewer: 'member.imageView', viewerParams: { itemId, localItemId, type, readOnly } };
  }
  const { inspectItemId, localInspectItemId, inspectionId, inspectionStatus, allowCapture, imageList } =
    params as unknown as RatedItemParams;
  return {
    type: 'Inspects',
    id: inspectItemId,
    localId: localInspectItemId,
    readOnly: !allowCapture,
    imageList,
    // The one beside this gallery.
    viewer: state.replace(/Gallery$/, 'View') as StateName,
    viewerParams: { inspectItemId, localInspectItemId, inspectionId, inspectionStatus },
  };
}
