import { inject } from '@angular/core';
import type { RatedItemPhotos } from '@/domain/Images/ratedItemPhotos';
import { InspectionScreenState } from './inspectionScreenState';

/** Puts what the gallery of a rated item has changed into the inspection on show. */
export function ratedItemPhotos(): RatedItemPhotos {
  const state = inject(InspectionScreenState);
  return {
    startedInspection: () => state.startedInspection(),
    changed: (photos) => {
      const item = state.selectedItem();
      const images = photos.map(({ imageName, imageId, localImageId }) => ({
        name: imageName,
        id: imageId === undefined ? undefined : String(imageId),
        localId: localImageId,
      }));
      if (item) state.changeItem({ ...item, images });
    },
  };
}
