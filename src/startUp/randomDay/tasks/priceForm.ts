/*
 * Opens the price screen's store without its template and wraps it as a `Form` that can be shown,
 * changed, saved and closed. The services live in an injector of their own, which `close` or a
 * log-out destroys. `HeardSave` stands in for `ScreenSave` there, so that `save` can return a
 * result that the screen itself would only tell in a dialog.
 */
import { createEnvironmentInjector, DestroyRef, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ScreenSave, type SaveSteps } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import type { SaveResult } from '@/common/Requests/saveResult';
import { AppEvents } from '@/common/Utils/appEvents';
import { JanitorialStore, type PriceField } from '@/Member/Bids/Bid/Price/Janitorial/janitorialStore';
import { PriceTab } from '@/Member/Bids/Bid/Price/priceTab';
import { BidShell } from '@/Member/Bids/Bid/bidShell';
import { moduleLookupConst } from '@/wiring/tradeTable';
import type { Form } from './forms';

const columns: Record<string, PriceField> = { userhours: 'hours', wages: 'wages', finalprice: 'finalPrice' };

/** The screen tells in its dialogs how a save has ended. */
class HeardSave extends ScreenSave {
  result?: SaveResult;

  override run<R>(steps: SaveSteps<R>): Promise<void> {
    // Forgets the previous save. If the steps end before their write, `result` stays undefined and
    // `save` below throws instead of returning an old result.
    this.result = undefined;
    return super.run({ ...steps, write: async () => (this.result = await steps.write()) as SaveResult<R> });
  }
}

/** The price screen of a janitorial bid. */
export async function openPrice(bidId: string): Promise<Form | undefined> {
  const shell = { trade: moduleLookupConst.janitorial, bid: () => ({ id: bidId, name: '' }) };
  // Made before the injector and provided as a value, since `save` has to read `result` from the
  // very instance that the screen uses.
  const saving = TestBed.runInInjectionContext(() => new HeardSave());
  const screen = createEnvironmentInjector(
    [
      MemberFrame,
      PriceTab,
      JanitorialStore,
      { provide: BidShell, useValue: shell },
      { provide: ScreenSave, useValue: saving },
    ],
    TestBed.inject(EnvironmentInjector),
  );
  const close = () => screen.destroy();
  screen.get(AppEvents).on('loggedOut', close, screen.get(DestroyRef));
  const store = screen.get(JanitorialStore);
  // Looks every 10 ms until the load has ended, with no limit of its own.
  while (store.load.state() === 'loading') await new Promise((resolve) => setTimeout(resolve, 10));
  if (store.load.state() === 'failed') return void close();
  return {
    shown: () => {
      const worksheet = store.worksheet();
      return Object.fromEntries(Object.entries(columns).map(([column, field]) => [column, worksheet[field]]));
    },
    change: (fields) => {
      // The fields must be keys of `columns`: `userhours` changes `hours` in the store.
      for (const [column, figure] of Object.entries(fields)) store.change(columns[column], figure as string);
    },
    save: async () => {
      await store.save();
      if (!saving.result) throw new Error('Nothing was saved');
      return saving.result;
    },
    close,
  };
}
