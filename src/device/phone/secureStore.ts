import type { SecureStore } from '../secureStore';

export class PhoneSecureStore implements SecureStore {
  async get(name: string): Promise<string | null> {
    const { SecureStorage } = await import('@aparajita/capacitor-secure-storage');
    // `get` undoes the JSON that `set` writes; `getItem` would give the secret in quotes.
    return (await SecureStorage.get(name, false, false)) as string | null;
  }

  async set(name: string, secret: string): Promise<void> {
    const { KeychainAccess, SecureStorage } = await import('@aparajita/capacitor-secure-storage');
    // Neither synchronised nor carried to another phone by a backup.
    await SecureStorage.set(name, secret, false, false, KeychainAccess.whenUnlockedThisDeviceOnly);
  }

  async remove(name: string): Promise<void> {
    const { SecureStorage } = await import('@aparajita/capacitor-secure-storage');
    await SecureStorage.remove(name, false);
  }
}
