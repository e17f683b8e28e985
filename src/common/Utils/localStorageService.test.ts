/*
 * Drives the service through TestBed against the page's own storage: what the two clearing methods
 * leave, and what a read gives after a value was taken.
 */
import { TestBed } from '@angular/core/testing';
import { deviceDataConst, historyConst, passResetConst, usernameConst } from '@/wiring/storageKeys';
import { LocalStorageService } from './localStorageService';

describe('local storage', () => {
  const service = () => TestBed.inject(LocalStorageService);

  it('keeps the credentials when the login screen opens and only the device after a full log-out', () => {
    service().set(usernameConst, 'ana');
    service().set(deviceDataConst, { id: 'x', isFCM: true });
    // This belongs to the tab, but TabStorage copies it to local storage. Clearing the tab leaves
    // that copy, so `keepOnly` has to remove it by name.
    service().set(historyConst, []);
    localStorage.setItem('written by a site page', '1');

    service().clearOnLoad();
    expect(Object.keys(localStorage).sort()).toEqual(['deviceData', 'username']);
    service().clear();
    expect(Object.keys(localStorage)).toEqual(['deviceData']);
  });

  it('gives a read-once value once, and a damaged one not at all', () => {
    service().set(passResetConst, '1');
    // The calls run from left to right, so the second one finds the key already removed.
    expect([service().takeOnce(passResetConst), service().takeOnce(passResetConst)]).toEqual(['1', null]);
    localStorage.setItem('history', '[{');
    expect(service().get(historyConst)).toBeNull();
  });
});
