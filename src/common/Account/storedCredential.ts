import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { SecureStore } from '@/device/secureStore';
import { passwordConst, usernameConst } from '@/wiring/storageKeys';

export interface Credential {
  username: string;
  /** Empty when the phone holds none. */
  password: string;
}

/** What the phone app keeps of a sign-in, to sign in by itself, offline, or for a push alert. */
@Injectable({ providedIn: 'root' })
export class StoredCredential {
  private readonly storage = inject(LocalStorageService);
  private readonly secrets = inject(SecureStore);

  async read(): Promise<Credential> {
    const username = this.storage.get(usernameConst) ?? '';
    if (!username) {
      // A keychain outlives the app: a password without its name was left by an earlier installation.
      await this.forgetPassword();
      return { username, password: '' };
    }
    return { username, password: await this.readPassword() };
  }

  /** A secure store that takes nothing costs the next automatic sign-in, and not this one. */
  async keep({ username, password }: Credential): Promise<void> {
    await this.changeUsername(username);
    try {
      await this.secrets.set(passwordConst, password);
    } catch {
      console.error('Error: Could not store the password');
    }
  }

  /** The password of one user is none of another's. */
  async changeUsername(username: string): Promise<void> {
    if (username !== this.storage.get(usernameConst)) await this.forgetPassword();
    this.storage.set(usernameConst, username);
  }

  async forgetPassword(): Promise<void> {
    try {
      await this.secrets.remove(passwordConst);
    } catch {
      console.error('Error: Could not remove the stored password');
    }
  }

  /** A secure store that can't be read counts as empty. */
  private async readPassword(): Promise<string> {
    try {
      return (await this.secrets.get(passwordConst)) ?? '';
    } catch {
      console.error('Error: Could not read the stored password');
      return '';
    }
  }
}
