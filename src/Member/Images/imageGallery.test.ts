/*
 * Leaves the gallery while a photo is still being taken, once by going back and once by opening
 * the viewer. Either way must wait, so that the photo is saved or handed over with the rest.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateRegistry, UIRouterGlobals } from '@uirouter/angular';
import { startApp } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { PhotoCaptures } from '@/domain/Images/capture/photoCapture';
import { PhotoSaving } from '@/domain/Images/capture/photoSaving';
import type { GalleryImage } from '@/domain/Images/galleryImage';
import { ImageGalleryController } from './imageGallery';
import { ImageGalleryService } from './imageGalleryService';

const photo = (data: string): GalleryImage => ({ imageName: '', data, status: 'PENDING', isNew: true });

it.each(['Back', 'Photo 1'])('takes a photo along that is still on its way at "%s"', async (way) => {
  const images = signal([photo('a')]);
  // Held back by the test, which thereby decides when the second photo comes.
  let arrive!: () => void;
  const takePhoto = () =>
    new Promise<void>((resolve) => (arrive = resolve)).then(() => images.set([...images(), photo('b')]));
  // Both ways out write here how many photos they had with them.
  const takenAlong: number[] = [];
  const saveOrAsk = async () => {
    takenAlong.push(images().length);
    return 'saved';
  };
  TestBed.configureTestingModule({
    providers: [
      MemberFrame,
      { provide: PhotoCaptures, useValue: { start: () => ({ images, takePhoto }) } },
      { provide: PhotoSaving, useValue: { saveOrAsk } },
    ],
  });
  await startApp();
  // The viewer's way: counts what the gallery has handed over by the time the viewer is entered.
  const onEnter = () => void takenAlong.push(TestBed.inject(ImageGalleryService).getImages().length);
  TestBed.inject(StateRegistry).register({ name: 'member.imageView', onEnter });
  Object.assign(TestBed.inject(UIRouterGlobals).params, { type: 'Tickets', id: '710' });
  const fixture = TestBed.createComponent(ImageGalleryController);
  await fixture.whenStable();

  const [first, add] = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
  add.click();
  if (way === 'Back') void TestBed.inject(MemberFrame).navigationDisplay().click!();
  else first.click();
  // Time enough for a gallery that doesn't wait to leave with one photo, which would make the list
  // below [1].
  await new Promise((resolve) => setTimeout(resolve, 50));
  arrive();
  await vi.waitFor(() => expect(takenAlong).toEqual([2]));
});
