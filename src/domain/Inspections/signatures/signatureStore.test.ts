/*
 * Takes signatures through signing, waiting, loading and sending on a faked phone. Each test gets
 * a new server, whose `fault` hook decides which calls fail and whose `pictures` and `tables` show
 * what has arrived. `sign` makes a signature and `signers` reads back what the current user would
 * see, so the tests judge by results and not by calls.
 */
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { DeviceFiles } from '@/device/deviceFiles';
import { startPhotoPhone, type PhotoServer } from '@/domain/Images/testing/photoPhone';
import { setSignal } from '@/offline/testing/fakePhone';
import { userConst } from '@/wiring/storageKeys';
import { SignatureImageService } from './signatureImageService';
import { SignatureStore } from './signatureStore';

const drawn = 'data:image/png;base64,AAAA';
const time = '2024-05-10T09:00:00.000Z';
const sign = (type: 'Inspector' | 'Customer' = 'Inspector', image = drawn) =>
  TestBed.inject(SignatureStore).sign({ inspectionId: '57', type, name: 'Ann', time }, image);
const signers = async () => Object.entries(await TestBed.inject(SignatureStore).load('57'));

let server: PhotoServer;
beforeEach(() => {
  server = startPhotoPhone();
});

it('shows as signed what the server has taken, and nothing that it has refused', async () => {
  // Only the call that records the signer fails; the picture's upload is let through. The signal
  // stays, so the outcome is "failed" and not "queued".
  server.fault = (call) => (call === 'POST addSignature' ? 'fail' : undefined);
  expect((await sign()).outcome).toBe('failed');
  server.fault = () => undefined;
  expect((await sign()).outcome).toBe('saved');
  expect(server.pictures.get('57/Inspector')).toBe(drawn);
  expect(server.tables['addSignature']).toMatchObject([
    { inspectionId: '57', type: 'Inspector', name: 'Ann' },
  ]);
});

it.each(['before', 'on the way'])('keeps a signature on the phone when the signal goes %s', async (when) => {
  if (when === 'before') setSignal(server, false);
  // The signal goes during the call itself, so the failure meets a phone that is offline by then,
  // and the signature is kept to be sent later.
  server.fault = () => {
    setSignal(server, false);
    return 'fail';
  };
  expect((await sign()).outcome).toBe('queued');
  // A second signer leaves the first as it was.
  expect((await sign('Customer')).outcome).toBe('queued');
  const signed = { name: 'Ann', time: expect.any(String) as string, image: drawn };
  expect(await signers()).toEqual([
    ['Inspector', signed],
    ['Customer', signed],
  ]);
});

it('lets a signature wait behind an older one of the same signer', async () => {
  setSignal(server, false);
  await sign();
  setSignal(server, true);
  // The first drawing still waits although the signal is back, so this one has to queue behind it.
  // The customer has nothing waiting and is sent at once.
  await sign('Inspector', 'drawn anew');
  await sign('Customer');
  // Sent ahead, it would be replaced by the older one in the next sync.
  expect([...server.pictures.keys()]).toEqual(['57/Customer']);
  expect((await TestBed.inject(SignatureStore).load('57')).Inspector?.image).toBe('drawn anew');
});

it('shows the drawing of a colleague who has signed since, not the older one on the phone', async () => {
  await sign();
  // The phone's copy is from 09:00 and the signature asked for from 09:30. That is more than the
  // one second allowed, so the picture comes from the server.
  server.pictures.set('57/Inspector', 'B'.repeat(16));
  const signed = { Inspector: { name: 'Tom', time: '2024-05-10T09:30:00.000Z' } };
  const { Inspector } = await TestBed.inject(SignatureImageService).getImagesForSignature(signed, '57');
  expect(Inspector?.image).toContain(',BBBB');
});

it('counts nothing as signed offline while its picture has no room', async () => {
  setSignal(server, false);
  // Offline, the file would be the only copy of the drawing, so a failed write has to fail the
  // whole signing.
  vi.spyOn(TestBed.inject(DeviceFiles), 'writeText').mockRejectedValue(new Error('full'));
  expect((await sign()).outcome).toBe('failed');
  expect(await signers()).toEqual([]);
});

it('sends what its author has drawn, though the next user of the phone has signed meanwhile', async () => {
  const storage = TestBed.inject(LocalStorageService);
  const author = storage.get(userConst)!;
  setSignal(server, false);
  await sign();
  // File names start with `userAccessId`, so user 99 neither sees nor overwrites the author's
  // drawing.
  storage.set(userConst, { ...author, userAccessId: '99' });
  expect(await signers()).toEqual([]);
  setSignal(server, true);
  await sign('Inspector', 'drawn by another');
  storage.set(userConst, author);
  // Works only with the author signed in again, as the file is looked up under the current user.
  await TestBed.inject(SignatureImageService).uploadSignatureFromDevice('Inspector', '57');
  expect(server.pictures.get('57/Inspector')).toBe(drawn);
});
