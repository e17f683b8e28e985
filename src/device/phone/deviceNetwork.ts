/*
 * Tells the kind of connection in two ways: `connectionType` asks the plugin at the moment of the
 * call, and `onChange` passes on the plugin's change events, which one listener registered by the
 * constructor feeds to all callbacks.
 */
import type { ConnectionType, DeviceNetwork } from '../deviceNetwork';
import { Listeners } from '../listeners';

export class PhoneNetwork implements DeviceNetwork {
  private readonly changed = new Listeners<ConnectionType>();
  private readonly plugin = import('@capacitor/network');

  constructor() {
    // A constructor can't wait, so a failure to register ends here, in the log.
    this.listen().catch((error: unknown) => console.error('No network events', error));
  }

  async connectionType(): Promise<ConnectionType> {
    const { Network } = await this.plugin;
    return (await Network.getStatus()).connectionType;
  }

  onChange(callback: (type: ConnectionType) => void) {
    return this.changed.add(callback);
  }

  private async listen(): Promise<void> {
    const { Network } = await this.plugin;
    await Network.addListener('networkStatusChange', ({ connectionType }) =>
      this.changed.emit(connectionType),
    );
  }
}
