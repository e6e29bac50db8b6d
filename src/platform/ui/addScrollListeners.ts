import { getSnapOffset, type ScrollPhaseHandlers, type Snapping, speedOf } from './scrollPhases';

type ScrollSettings = Partial<ScrollPhaseHandlers> &
  Snapping & { horizontal?: boolean | null; hasFingerVelocity: boolean };

/**
 * Calls the handlers for dragging and momentum, based on the element's own events. Returns a function that removes the
 * listeners.
 */
export function addScrollListeners(node: HTMLElement, settings: () => ScrollSettings): () => void {
  let touching = false;
  let wheeling = false;
  let dragging = false;
  // True if scrolling has stopped while the finger is still down. The end is then reported when the finger is lifted.
  let restsEarly = false;
  let samples: { x: number; y: number; at: number }[] = [];

  const send = (phase: keyof ScrollPhaseHandlers) => {
    const speed = speedOf(samples, performance.now());
    const sign = settings().hasFingerVelocity ? -1 : 1;
    settings()[phase]?.({
      nativeEvent: {
        contentOffset: { x: node.scrollLeft, y: node.scrollTop },
        contentSize: { width: node.scrollWidth, height: node.scrollHeight },
        layoutMeasurement: { width: node.offsetWidth, height: node.offsetHeight },
        contentInset: { top: 0, left: 0, bottom: 0, right: 0 },
        velocity: { x: sign * speed.x, y: sign * speed.y },
        zoomScale: 1,
      },
    });
  };

  const endDrag = () => {
    if (!dragging) return;
    dragging = false;
    send('onScrollEndDrag');
    send('onMomentumScrollBegin');
  };

  const snapOrEndScroll = () => {
    const horizontal = Boolean(settings().horizontal);
    const offset = horizontal ? node.scrollLeft : node.scrollTop;
    const target = getSnapOffset(settings(), offset, {
      view: horizontal ? node.clientWidth : node.clientHeight,
      content: horizontal ? node.scrollWidth : node.scrollHeight,
    });
    if (target !== undefined && Math.abs(target - offset) > 1) {
      node.scroll({ [horizontal ? 'left' : 'top']: target, behavior: 'smooth' });
      return;
    }
    samples = [];
    send('onMomentumScrollEnd');
  };

  const handlers: { [name: string]: (event: Event) => void } = {
    touchstart: () => {
      touching = true;
    },
    wheel: () => {
      wheeling = true;
    },
    scroll: () => {
      samples = [...samples.slice(-9), { x: node.scrollLeft, y: node.scrollTop, at: performance.now() }];
      restsEarly = false;
      if (dragging || !(touching || wheeling)) return;
      dragging = true;
      send('onScrollBeginDrag');
    },
    touchend: (event) => {
      if ((event as TouchEvent).touches.length) return;
      touching = false;
      endDrag();
      if (restsEarly) snapOrEndScroll();
      restsEarly = false;
    },
    scrollend: () => {
      if (touching) {
        restsEarly = dragging;
        return;
      }
      // If a script scrolls without an animation, there is only one scroll event. Phones do not report such a jump, so
      // it is ignored.
      const jumped = !wheeling && samples.length < 2;
      wheeling = false;
      endDrag();
      if (jumped) samples = [];
      else snapOrEndScroll();
    },
  };
  handlers.touchcancel = handlers.touchend as (event: Event) => void;

  for (const name in handlers) node.addEventListener(name, handlers[name] as EventListener, { passive: true });
  return () => {
    for (const name in handlers) node.removeEventListener(name, handlers[name] as EventListener);
  };
}
