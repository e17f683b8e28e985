export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Kept free between the list and the edges of the screen. */
const edge = 8;
/** Names need room, however narrow the button is. */
const goodWidth = 320;

/**
 * Positions an open list under its button, or above it when it only fits there. If neither fits, it covers the button.
 * `view` is the visual viewport, so the on-screen keyboard never hides the list.
 */
export function placeList({ button, view, height }: { button: Box; view: Box; height: number }): Box {
  const viewBottom = view.top + view.height - edge;
  const below = button.top + button.height;
  const fitsAbove = height <= button.top - view.top - edge;
  const roomHeight = Math.min(height, view.height - 2 * edge);
  const top =
    below + height > viewBottom && fitsAbove ? button.top - height : Math.min(below, viewBottom - roomHeight);

  const width = Math.min(Math.max(button.width, goodWidth), view.width - 2 * edge);
  const left = Math.min(Math.max(button.left, view.left + edge), view.left + view.width - edge - width);
  return { left, top: Math.max(top, view.top + edge), width, height: roomHeight };
}
