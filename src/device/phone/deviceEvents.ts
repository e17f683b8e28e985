import type { DeviceEvents } from '../deviceEvents';
import { HeldListeners, Listeners } from '../listeners';

export class PhoneDeviceEvents implements DeviceEvents {
  private readonly resumed = new Listeners();
  private readonly opened = new HeldListeners<string>();
  private readonly wentBack = new Listeners();
  private readonly plugin = import('@capacitor/app');

  readonly ready = this.listen().catch((error: unknown) => console.error('No device events', error));

  onResume(callback: () => void) {
    return this.resumed.add(callback);
  }

  onOpenUrl(callback: (url: string) => void) {
    return this.opened.add(callback);
  }

  onBackButton(callback: () => void) {
    return this.wentBack.add(callback);
  }

  async leaveApp(): Promise<void> {
    const { App } = await this.plugin;
    await App.minimizeApp();
  }

  private async listen(): Promise<void> {
    const { App } = await this.plugin;
    await App.addListener('resume', () => this.resumed.emit());
    await App.addListener('backButton', () => this.wentBack.emit());
    // The plugin keeps the link that started the app for this listener. Its `getLaunchUrl` would give the same
    // link once more after every reload of the page.
    await App.addListener('appUrlOpen', ({ url }) => this.opened.emit(url));
  }
}
