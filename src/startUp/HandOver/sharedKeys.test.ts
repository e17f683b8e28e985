import { copyInScript, sharedValues, takeBack } from './sharedKeys';

/** A storage of its own, as the page of the web site has on a phone. */
class PageStorage extends Map<string, string> {
  getItem = (key: string) => this.get(key) ?? null;
  setItem = (key: string, value: string) => void this.set(key, value);
  removeItem = (key: string) => void this.delete(key);
}

function open(page: PageStorage): void {
  new Function('localStorage', copyInScript(sharedValues(localStorage)))(page);
}

describe('the keys shared with a page of the web site', () => {
  it('arrive and come back unchanged, whatever they hold', () => {
    const user = JSON.stringify({ companyname: `O'Hara "Best" \\ </script>\n\u2028` });
    localStorage.setItem('user', user);
    localStorage.setItem('userId', '1');
    localStorage.setItem('deviceData', 'stays here');
    const page = new PageStorage();
    open(page);
    expect([...page.keys()].sort()).toEqual(['user', 'userId']);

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

  it.each([
    ['keep what the page knew, but nothing that the app has used up', '1', { viewUser: '62', own: 'x' }],
    ['leave nothing of somebody else', '2', { own: 'x' }],
  ])('%s', (_rule, userId, left) => {
    const page = new PageStorage(
      Object.entries({ userId: '1', viewUser: '62', recipient: '{}', goBack: '/x', own: 'x' }),
    );
    localStorage.setItem('userId', userId);
    open(page);
    expect(Object.fromEntries(page)).toEqual({ userId, ...left });
  });
});
