import { InjectionToken } from '@angular/core';
import type { GalleryImage } from './galleryImage';

/** What the gallery and the viewer of a rated item ask of the inspection around them. */
export interface RatedItemPhotos {
  /** Whether the user has started the inspection, and so may delete its photos. */
  startedInspection(): boolean;
  /** The photos that the item has when its gallery is left. */
  changed(images: GalleryImage[]): void;
}

/** Provided by the inspection's screen. A ticket shows the same photos without one. */
export const RATED_ITEM_PHOTOS = new InjectionToken<RatedItemPhotos>('ratedItemPhotos');
