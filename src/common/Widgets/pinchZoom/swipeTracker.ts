const shortestSwipe = 50;

/** Tells a sideways swipe of one finger from a tap, a scroll and a pinch. */
export class SwipeTracker {
  private down?: PointerEvent;

  start(event: PointerEvent): void {
    this.down = event.isPrimary ? event : undefined;
  }

  end(up: PointerEvent): 'next' | 'previous' | undefined {
    const { down } = this;
    this.down = undefined;
    if (!down) return undefined;
    const [x, y] = [up.clientX - down.clientX, up.clientY - down.clientY];
    if (Math.abs(x) < Math.max(shortestSwipe, Math.abs(y))) return undefined;
    return x < 0 ? 'next' : 'previous';
  }
}
