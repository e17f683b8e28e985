/*
 * Checks which photos `ItemPhotoCopies` asks for when one is already on the phone, one fails and
 * the connection ends midway. The image service and the file list are replaced by stubs, and the
 * calls that were recorded are compared at the end.
 */
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { NetworkService } from '@/common/Utils/networkService';
import { ImageFiles } from '@/domain/Images/deviceTextStore';
import { ImageService } from '@/domain/Images/imageService';
import type { ShownArea } from '../rating';
import { ItemPhotoCopies } from './itemPhotoCopies';

it('fetches the photos that the phone lacks, until the signal goes', async () => {
  const getImageData = vi.fn().mockResolvedValue([]);
  TestBed.configureTestingModule({
    providers: [
      { provide: ImageService, useValue: { getImageData } },
      { provide: ImageFiles, useValue: { names: () => Promise.resolve(['b']) } },
    ],
  });
  await startApp();
  const images = ['a', 'b', 'c', 'd'].map((name) => ({ name }));
  const areas = [{ inspects: [{ inspectItems: [{ id: '5', images }] }] }] as unknown as ShownArea[];
  // The queued answers go by call, not by photo: this one meets `a`, whose failure must not stop
  // the loop.
  getImageData.mockImplementationOnce(() => Promise.reject(new Error('Not found')));
  // Meets `c`, as `b` is skipped. It still completes, but `d` is then not asked for.
  getImageData.mockImplementationOnce(() => {
    TestBed.inject(NetworkService).setOnline(false);
    return Promise.resolve([]);
  });
  await TestBed.inject(ItemPhotoCopies).fetch(areas);
  expect(getImageData.mock.calls).toEqual([
    ['5', [{ name: 'a' }], 'Inspects'],
    ['5', [{ name: 'c' }], 'Inspects'],
  ]);
});
