/*
 * Derives the connection from the browser's online flag and window events, and reports online as
 * 'unknown' because neither tells the kind of network.
 */
import type { ConnectionType, DeviceNetwork } from '../deviceNetwork';
import type { Unsubscribe } from '../listeners';

export class BrowserNetwork implements DeviceNetwork {
  async connectionType(): Promise<ConnectionType> {
    return navigator.onLine ? 'unknown' : 'none';
  }

  onChange(callback: (type: ConnectionType) => void): Unsubscribe {
    // Kept in constants because removal needs the same function objects that were added.
    const online = () => callback('unknown');
    const offline = () => callback('none');
    window.addEventListener('online', online);
    window.addEventListener('offline', offline);
    return () => {
      window.removeEventListener('online', online);
      window.removeEventListener('offline', offline);
    };
  }
}
