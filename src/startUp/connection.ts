import { inject, Injectable, Injector } from '@angular/core';
import { NetworkService } from '@/common/Utils/networkService';
import { DeviceNetwork } from '@/device/deviceNetwork';

/** Keeps the app's online flag true to the device, and syncs when a connection comes back. */
@Injectable({ providedIn: 'root' })
export class Connection {
  private readonly injector = inject(Injector);
  private readonly device = inject(DeviceNetwork);
  private readonly network = inject(NetworkService);

  /** Resolves once the app knows whether it is online. */
  async watch(): Promise<void> {
    this.device.onChange((type) => this.change(type !== 'none'));
    try {
      this.network.setOnline((await this.device.connectionType()) !== 'none');
    } catch {
      this.network.setOnline(navigator.onLine);
    }
  }

  private change(online: boolean): void {
    const isBack = online && !this.network.isOnline();
    this.network.setOnline(online);
    if (isBack) void this.sync();
  }

  private async sync(): Promise<void> {
    const { SyncService } = await import('@/domain/Sync/syncService');
    await this.injector.get(SyncService).sync();
  }
}
