/*
 * Checks both directions of the key exchange by running the generated script for real. Each test
 * plays the app with the test environment's own localStorage and the page with a separate map, so
 * a key that ends up on the wrong side shows in the comparison.
 */
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { goBackConst } from '@/wiring/storageKeys';
import { copyInScript, sharedValues, takeBack } from './sharedKeys';

/** A storage of its own, as the page of the web site has on a phone. */
class PageStorage extends Map<string, string> {
  getItem = (key: string) => this.get(key) ?? null;
  setItem = (key: string, value: string) => void this.set(key, value);
  removeItem = (key: string) => void this.delete(key);
}

function open(page: PageStorage): void {
  // The script refers to `localStorage` by name, so a parameter of that name points it at the
  // page's map, while `sharedValues` still reads the app's storage.
  new Function('localStorage', copyInScript(sharedValues(localStorage)))(page);
}

describe('the keys shared with a page of the web site', () => {
  it('arrive and come back unchanged, whatever they hold', () => {
    // Quotes, backslashes, a closing script tag and a line separator would break the script or
    // change the value if they went in unescaped.
    const user = JSON.stringify({ companyname: `O'Hara "Best" \\ </script>\n\u2028` });
    localStorage.setItem('user', user);
    localStorage.setItem('userId', '1');
    localStorage.setItem('deviceData', 'stays here');
    const page = new PageStorage();
    open(page);
    expect([...page.keys()].sort()).toEqual(['user', 'userId']);

    // An emptied `user` has to overwrite the app's, `unknown` is not a shared key and is dropped,
    // and `bids`, which the page lacks, keeps the app's value.
    page.set('viewUser', '62').set('user', '').set('unknown', 'x');
    localStorage.setItem('bids', '{}');
    takeBack(Object.fromEntries(page), localStorage);
    expect({ ...localStorage }).toEqual({
      user: '',
      userId: '1',
      deviceData: 'stays here',
      viewUser: '62',
      bids: '{}',
    });
  });

  it('of an interrupted visit never reach a colleague of the same account', () => {
    const page = new PageStorage(Object.entries({ userId: '1', viewUser: '62', bids: '{}', own: 'x' }));
    // The app holds no `viewUser` or `bids` here, so those two can only vanish through the
    // script's removal step; `own` is not shared and stays.
    localStorage.setItem('userId', '1');
    open(page);
    expect(Object.fromEntries(page)).toEqual({ userId: '1', own: 'x' });
  });

  it.each(['/modules/janitorial/preview', '{"12":"1"}'])(
    'give "goBack" to the app as it is: %s',
    (goBack) => {
      takeBack({ goBack }, localStorage);
      expect(TestBed.inject(LocalStorageService).get(goBackConst)).toBe(goBack);
    },
  );
});
