/*
 * Checks that a finished sync makes the page emit `retry` only while its state is `failed`, so
 * three syncs in three states give one emission.
 */
import { TestBed } from '@angular/core/testing';
import { AppEvents } from '@/common/Utils/appEvents';
import { PageState } from './pageState';

it('only a failed page loads again after a sync', () => {
  const { componentRef, componentInstance } = TestBed.createComponent(PageState);
  const retry = vi.fn();
  componentInstance.retry.subscribe(retry);
  for (const state of ['filled', 'failed', 'loading']) {
    componentRef.setInput('state', state);
    TestBed.inject(AppEvents).emit('syncComplete');
  }
  expect(retry).toHaveBeenCalledOnce();
});
