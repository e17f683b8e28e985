import { inject, Injectable } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import type { PhotoCapture } from '@/domain/Images/capture/photoCapture';
import type { GalleryImage } from '@/domain/Images/galleryImage';

interface HandOver {
  /** Names the gallery. One that a push notification took away leaves its list here, and no other may take it. */
  gallery: string;
  images: GalleryImage[];
  /** Of a capture gallery, with the history entry that a failed save has made. */
  capture?: PhotoCapture;
}

const empty: HandOver = { gallery: '', images: [] };

/** A gallery's photos while its viewer is open. Both hold the same objects, so the gallery sees what was deleted. */
@Injectable({ providedIn: 'root' })
export class ImageGalleryService {
  private held = empty;

  constructor() {
    inject(AppEvents).on('loggedOut', () => this.clearImages());
  }

  getImages(): GalleryImage[] {
    return this.held.images;
  }

  /** What this very gallery has handed over. */
  heldFor(gallery: string): HandOver | undefined {
    return this.held.gallery === gallery ? this.held : undefined;
  }

  saveImages(handOver: HandOver): void {
    this.held = handOver;
  }

  clearImages(): void {
    this.held = empty;
  }

  markDeleteImage(image: GalleryImage): void {
    const held = this.held.images[positionOf(image, this.held.images)];
    if (held) held.toDelete = 1;
  }

  deleteImage(image: GalleryImage): void {
    const position = positionOf(image, this.held.images);
    this.held = { ...this.held, images: this.held.images.filter((_, at) => at !== position) };
  }
}

/**
 * By object, since the same picture may be there twice; for the copy that the back history makes by picture, or by name
 * where none could be loaded.
 */
export function positionOf(image: GalleryImage, images: readonly GalleryImage[]): number {
  const position = images.indexOf(image);
  if (position >= 0) return position;
  const { data, imageName } = image;
  return images.findIndex((other) => other.data === data && (!!data || other.imageName === imageName));
}
