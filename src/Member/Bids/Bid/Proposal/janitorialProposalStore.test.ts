/*
 * Tests that saving a janitorial proposal for an e-mail succeeds whatever becomes of the log of
 * its highlights. A timer plays the server while the real store loads, changes and saves.
 */
import { inject, Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SampleCheck } from '@/domain/Bids/Proposals/screens/sampleCheck';
import { SampleTemplates } from '@/domain/Bids/Proposals/screens/sampleTemplates';
import { startBidApp } from '@/domain/Bids/testing/startBidApp';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { JanitorialProposalStore } from './janitorialProposalStore';

/**
 * Kept outside the test, so that the timer is stopped even when the test fails.
 */
let answering: ReturnType<typeof setInterval>;
afterEach(() => clearInterval(answering));

// The log has no answer and fails, is left hanging, or is read as 0 while the write to it fails.
it.each([
  ['read', {}],
  ['read in time', { checkBidUsage: 'no reply' }],
  ['written', { checkBidUsage: 0 }],
])('is saved for an e-mail though the log of the highlights can’t be %s', async (_, log) => {
  const { http } = await startBidApp();
  const answers: Record<string, unknown> = {
    getProposalSettingsByReportId: { ps_proposal: 'Y' },
    hasMeasurementsOrDayPorter: 1,
    getTemplateNamesForBid: [],
    getInspectionTemplateNamesForBid: [],
    setReportProposalData: 1,
    ...log,
  };
  // Repeated, because requests are sent one after another and the later ones are not there yet at
  // the first look.
  answering = setInterval(() => {
    for (const call of http.match(() => true)) {
      // What has no entry in the answers fails with status 500, which covers the writes to the
      // log.
      const data = answers[call.request.url.split('/').at(-1)!];
      if (data === 'no reply') continue;
      if (data === undefined) call.flush('', { status: 500, statusText: 'Failed' });
      else call.flush(JSON.stringify({ data }));
    }
  }, 5);
  const shell = { trade: moduleLookupConst.janitorial, bid: () => ({ id: '5' }) };
  const providers = [
    JanitorialProposalStore,
    SampleCheck,
    SampleTemplates,
    { provide: BidShell, useValue: shell },
  ];
  const store = TestBed.runInInjectionContext(() =>
    Injector.create({ providers, parent: inject(Injector) }).get(JanitorialProposalStore),
  );
  await store.load();
  // Gives the save a real change to write.
  store.change({ area: true });
  expect((await store.save('email')).outcome).toBe('saved');
});
