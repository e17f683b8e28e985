export type Unsubscribe = () => void;

/** The callbacks of one event. */
export class Listeners<T = void> {
  private readonly callbacks = new Set<(value: T) => void>();

  add(callback: (value: T) => void): Unsubscribe {
    // Wrapped, so that the same function added twice is also removed one at a time.
    const entry = (value: T) => callback(value);
    this.callbacks.add(entry);
    return () => this.callbacks.delete(entry);
  }

  emit(value: T): void {
    for (const callback of [...this.callbacks]) callback(value);
  }

  get isEmpty(): boolean {
    return this.callbacks.size === 0;
  }
}

/**
 * An event that may happen before anybody listens: the link or the push notification that started the app. It waits for
 * its first listener.
 */
export class HeldListeners<T> extends Listeners<T> {
  private held: T[] = [];

  override add(callback: (value: T) => void): Unsubscribe {
    const remove = super.add(callback);
    const waiting = this.held;
    this.held = [];
    for (const value of waiting) callback(value);
    return remove;
  }

  override emit(value: T): void {
    if (this.isEmpty) this.held.push(value);
    else super.emit(value);
  }
}
