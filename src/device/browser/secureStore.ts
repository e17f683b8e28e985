import type { SecureStore } from '../secureStore';

/**
 * A browser has no place on disk where a password is safe: local and session storage hold it as readable text,
 * and a key kept beside an encrypted copy protects nothing. So secrets live as long as the page. A reload keeps
 * the user signed in all the same, by the token; only the sign-in screen asks for the password again.
 */
export class MemorySecureStore implements SecureStore {
  private readonly secrets = new Map<string, string>();

  async get(name: string): Promise<string | null> {
    return this.secrets.get(name) ?? null;
  }

  async set(name: string, secret: string): Promise<void> {
    this.secrets.set(name, secret);
  }

  async remove(name: string): Promise<void> {
    this.secrets.delete(name);
  }
}
