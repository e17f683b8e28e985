/*
 * Checks that copying a blueprint moves both the capture and the back history to the copy, and
 * that a failure leaves both alone. The capture is a real one, while the copying, the ticket and
 * the history are fakes that record their calls.
 */
import { TestBed } from '@angular/core/testing';
import { HistoryService } from '@/common/Navigation/historyService';
import { PhotoCaptures } from '@/domain/Images/capture/photoCapture';
import { ImageKinds } from '@/domain/Images/imageKinds';
import type { ChecklistData } from '@/domain/Images/imageScreens';
import { startPhotoPhone } from '@/domain/Images/testing/photoPhone';
import { TicketService } from '@/domain/Tickets/ticketService';
import { BlueprintCopy } from './blueprintCopy';

/**
 * What a history entry should carry of the ticket. The fake service also answers with a name,
 * which must not turn up there.
 */
const ticketData = { id: '701', ticketNumber: '1001', customerId: '12', customerBuildingId: null };
const copy = { checklist: { id: '31', ticketId: '701' }, area: { id: '51' }, ticketId: '701' };

function start() {
  const copyBlueprint = vi.fn(async () => copy);
  const getTicket = vi.fn(async () => ({ ...ticketData, name: 'Lobby' }));
  const names = [
    'home',
    'tickets.checklists.list.checklists',
    'checklists.details.areas',
    'checklists.details.tasks',
  ];
  // Every entry starts with the blueprint's checklist 3, so one that has been led to the copy is
  // told by its 31.
  const entries = names.map((name) => ({ name: `member.${name}`, params: { checklistId: '3' } }));
  const history = { getHistory: () => entries, setHistory: vi.fn() };
  startPhotoPhone([
    { provide: ImageKinds, useValue: { of: () => ({ copyBlueprint }) } },
    { provide: TicketService, useValue: { getTicket, keyOf: String } },
    { provide: HistoryService, useValue: history },
  ]);
  // Checklist 3 and area 5 are the blueprint's; the copy answers with 31 and 51, for the same
  // ticket 701.
  const typeData = { checklist: { id: '3' }, area: { id: '5' }, ticketId: '701' } as ChecklistData;
  const capture = TestBed.inject(PhotoCaptures).start({ type: 'Checklists', id: '5', typeData });
  return { capture, copyBlueprint, getTicket, history };
}

it("goes on with the copy's area, and leads back through the copy's pages", async () => {
  const { capture, history } = start();
  await TestBed.inject(BlueprintCopy).copy(capture);
  // The target's id goes from 5 to 51, so photos saved from here on belong to the copied area.
  expect([capture.target.id, capture.isBlueprint]).toEqual(['51', false]);
  expect(history.setHistory.mock.calls[0][0]).toEqual([
    { name: 'member.home', params: { checklistId: '3' } },
    { name: 'member.tickets.checklists.list.inProgress', params: { checklistId: '3', ticketData } },
    { name: 'member.checklists.details.areas', params: { checklistId: '31', ticketId: '701' } },
    {
      name: 'member.checklists.details.tasks',
      params: { checklistId: '31', ticketId: '701', checklistAreasToChecklist: copy.area },
    },
  ]);
});

// The name picks the fake that fails, so start() has to return both under these very names.
it.each(['getTicket', 'copyBlueprint'] as const)('changes nothing when %s fails', async (fault) => {
  const app = start();
  app[fault].mockRejectedValue(new Error('No'));
  await expect(TestBed.inject(BlueprintCopy).copy(app.capture)).rejects.toThrow('No');
  expect(app.capture.isBlueprint).toBe(true);
  expect(app.history.setHistory).not.toHaveBeenCalled();
});
