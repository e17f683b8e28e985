/** Two taps count as a double tap within this many milliseconds and pixels, two presses of a key within that time. */
const maxDelay = 500;
const maxDistance = 32;

/**
 * The first tap of a double tap may open or close a dialog or change the screen. The second one is dropped then,
 * or it would press whatever has appeared under the finger. Quick taps on one control, such as a stepper, all count.
 * So it is with an Enter or a blank that is pressed twice or held, and the control that has the focus by then.
 */
export function guardDoubleTaps(page: Document): void {
  let first: { tap: MouseEvent; control: Element } | undefined;
  let isMouse = false;
  let isStray = false;

  const start = (event: PointerEvent) => {
    isMouse = event.pointerType === 'mouse';
    isStray = false;
  };
  // A touch raises `mousedown` only when it is a tap, not a scroll.
  const judge = (tap: MouseEvent) => {
    if (!(tap.target instanceof Element)) return;
    const control = tap.target.closest('button, a, label, [role]') ?? tap.target;
    // Browsers count the clicks of a mouse, but not all of them count taps.
    const isSecond = isMouse ? tap.detail > 1 : !!first && isRightAfter(first.tap, tap);
    // The header's buttons stay in the page while their actions change.
    isStray = isSecond && (control !== first?.control || !!control.closest('#mainMenuMobile'));
    if (!isStray) first = { tap, control };
    dropStray(tap);
  };
  const dropStray = (event: MouseEvent) => {
    // A click by keyboard or by script has no count.
    if (!isStray || event.detail === 0) return;
    event.preventDefault();
    event.stopPropagation();
  };

  let firstPress: Pick<KeyboardEvent, 'key' | 'target' | 'timeStamp'> | undefined;
  const judgeKey = (press: KeyboardEvent) => {
    const { key, target, timeStamp } = press;
    const isSecond =
      (key === 'Enter' || key === ' ') &&
      key === firstPress?.key &&
      (press.repeat || timeStamp - firstPress.timeStamp < maxDelay);
    if (!isSecond || target === firstPress?.target) firstPress = { key, target, timeStamp };
    else {
      press.preventDefault();
      press.stopPropagation();
    }
  };

  page.addEventListener('keydown', judgeKey, { capture: true });
  page.addEventListener('pointerdown', start, { capture: true });
  page.addEventListener('mousedown', judge, { capture: true });
  page.addEventListener('click', dropStray, { capture: true });
}

function isRightAfter(first: MouseEvent, second: MouseEvent): boolean {
  const distance = Math.hypot(second.clientX - first.clientX, second.clientY - first.clientY);
  return second.timeStamp - first.timeStamp < maxDelay && distance < maxDistance;
}
