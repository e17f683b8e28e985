/*
 * Checks that PhotoCopies asks ImageService just for photos without a stored copy, carries on
 * after one that fails, and stops once the network is offline.
 */
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { NetworkService } from '@/common/Utils/networkService';
import { ImageFiles } from './deviceTextStore';
import { ImageService } from './imageService';
import { PhotoCopies } from './photoCopies';

it('fetches the photos that the phone lacks, until the signal goes', async () => {
  const getImageData = vi.fn().mockResolvedValue([]);
  TestBed.configureTestingModule({
    providers: [
      { provide: ImageService, useValue: { getImageData } },
      { provide: ImageFiles, useValue: { names: () => Promise.resolve(['Inspects-5-b']) } },
    ],
  });
  await startApp();
  const images = ['a', 'b', 'c', 'd'].map((name) => ({ name }));
  // These two replies are used up in order: the first by `a`, the second by `c`, as `b` is already
  // among the stored names. The signal goes during `c`, so `d` is not asked for.
  getImageData.mockImplementationOnce(() => Promise.reject(new Error('Not found')));
  getImageData.mockImplementationOnce(() => {
    TestBed.inject(NetworkService).setOnline(false);
    return Promise.resolve([]);
  });
  await TestBed.inject(PhotoCopies).fetch('Inspects', [{ id: '5', images }]);
  expect(getImageData.mock.calls).toEqual([
    ['5', [{ name: 'a' }], 'Inspects'],
    ['5', [{ name: 'c' }], 'Inspects'],
  ]);
});
