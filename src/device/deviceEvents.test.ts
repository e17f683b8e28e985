/*
 * Checks how a link reaches its listeners: held while there are none, and afterwards passed on
 * directly.
 */
import { TestBed } from '@angular/core/testing';
import { DeviceEvents } from './deviceEvents';

describe('DeviceEvents', () => {
  const openLink = (detail: string) => window.dispatchEvent(new CustomEvent('device:openUrl', { detail }));

  it('keeps the link that started the app for its first listener, and gives it only once', () => {
    const events = TestBed.inject(DeviceEvents);
    openLink('sparvikapp://?bidId=42');

    const first: string[] = [];
    const second: string[] = [];
    const stop = events.onOpenUrl((url) => first.push(url));
    events.onOpenUrl((url) => second.push(url));
    expect([first, second]).toEqual([['sparvikapp://?bidId=42'], []]);

    // The second listener is still there, so the next link goes straight to it and is not held.
    stop();
    openLink('sparvikapp://?bidId=43');
    expect([first, second]).toEqual([['sparvikapp://?bidId=42'], ['sparvikapp://?bidId=43']]);
  });
});
