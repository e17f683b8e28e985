import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { AppEvents } from '@/common/Utils/appEvents';
import { InspectionHistoryStore } from '@/domain/Inspections/offline/inspectionHistoryStore';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import { LOADED_INSPECTION } from './inspectionLoader';
import { InspectionMail } from './inspectionMail';
import { InspectionScreenState } from './inspectionScreenState';
import { InspectionSelection } from './inspectionSelection';

it('goes on showing its ratings and notes when they cannot be read again after a sync', async () => {
  const readAreas = vi.fn().mockResolvedValue([{ id: '1', name: 'Lobby', inspects: [] }]);
  const readEntries = vi.fn().mockResolvedValue([{ id: '2', historyType: 'started' }]);
  TestBed.configureTestingModule({
    providers: [
      MemberFrame,
      InspectionMail,
      InspectionScreenState,
      InspectionSelection,
      { provide: LOADED_INSPECTION, useValue: { id: '57', inspectionStatus: 'Open' } },
      { provide: InspectStore, useValue: { load: readAreas } },
      { provide: InspectionHistoryStore, useValue: { load: readEntries } },
    ],
  });
  await startApp();
  const { areas, entries } = TestBed.inject(InspectionScreenState);
  const states = () => [areas, entries].map((load) => (load.busy() ? 'busy' : load.state()));
  await vi.waitFor(() => expect(states()).toEqual(['filled', 'filled']));

  for (const read of [readAreas, readEntries]) read.mockRejectedValue(new Error('No answer'));
  TestBed.inject(AppEvents).emit('syncComplete');
  await vi.waitFor(() =>
    expect([readAreas.mock.calls.length, readEntries.mock.calls.length]).toEqual([2, 2]),
  );
  await vi.waitFor(() => expect(states()).toEqual(['filled', 'filled']));
});
