/** Runs in the page: scrolls its list over 10,000 px at 5,000 px a second, while further rows are added. */
export async function droppedFrames(): Promise<number> {
  const scroller = document.querySelector('.svLineScroller')!;
  const frame = () => new Promise<number>(requestAnimationFrame);
  const start = await frame();
  let [dropped, last] = [0, start];
  while (scroller.scrollTop < 10_000) {
    const now = await frame();
    if (now > start + 30_000) throw new Error(`The list ends at ${scroller.scrollTop} px`);
    dropped += Math.max(0, Math.round((now - last) / (1000 / 60)) - 1);
    scroller.scrollTop = (now - start) * 5;
    last = now;
  }
  return dropped;
}
