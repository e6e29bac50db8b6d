type Scrollable = { scrollLeft: number };

/** From 0 at the start to 1 at the end, slow at both. */
function smoothStep(start: number, end: number, time: number) {
  if (time <= start) return 0;
  if (time >= end) return 1;
  const x = (time - start) / (end - start);
  return x * x * (3 - 2 * x);
}

/** Scrolls sideways. Whoever moves the element meanwhile has it: the scrolling ends there. */
export function animatedScrollTo(element: Scrollable, offset: number, milliseconds: number): Promise<void> {
  const [target, duration] = [Math.round(offset), Math.round(milliseconds)];
  if (duration < 0) return Promise.reject(new Error('bad duration'));
  if (duration === 0) {
    element.scrollLeft = target;
    return Promise.resolve();
  }

  const start = Date.now();
  const end = start + duration;
  const from = element.scrollLeft;
  return new Promise((resolve) => {
    let last = from;
    const move = () => {
      if (element.scrollLeft !== last) return resolve();
      const now = Date.now();
      const next = Math.round(from + (target - from) * smoothStep(start, end, now));
      element.scrollLeft = next;
      const reached = element.scrollLeft;
      // What doesn't follow any more has come to its end.
      if (now >= end || (reached === last && reached !== next)) return resolve();
      last = reached;
      requestAnimationFrame(move);
    };
    requestAnimationFrame(move);
  });
}
