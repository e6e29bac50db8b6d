import { type ReactNode, useLayoutEffect, useState } from 'react';
import {
  Animated,
  type GestureResponderEvent,
  PanResponder,
  type PanResponderCallbacks,
  View,
  type ViewInstance,
  type ViewProps,
  type ViewStyle,
} from 'react-native';
import { phoneFrame } from '@/platform/device/phoneFrame';
import { createLatestHandlers } from './latestHandlers';
import { type Limits, limitZoom, measureFingers, type Point, type Zoom, zoomWithFingers } from './zooming';

type Props = Omit<ViewProps, 'children'> & {
  children: ReactNode;
  min?: number;
  max: number;
  start?: number;
  /** Called when a finger or the mouse is pressed on the view. */
  onTouchBegin?: () => void;
  /**
   * Called when the finger or the mouse button is released, unless a pager around the view has taken over the touch.
   */
  onTouchRelease?: () => void;
};

const doubleTap = { within: 500, scale: 2 };

/**
 * The state when a gesture began. `centre` is relative to the page, because the position of the view is known only
 * after measuring it.
 */
type GestureStart = { zoom: Zoom; centre: Point; distance: number; fingers: number };

function createZoomGestures(start: number) {
  const latestHandlers = createLatestHandlers<Props & { onZoomed: (isZoomed: boolean) => void }>();
  const [scale, x, y] = [new Animated.Value(start), new Animated.Value(0), new Animated.Value(0)];
  let zoom: Zoom = { scale: start, x: 0, y: 0 };
  let size = { width: 0, height: 0 };
  let origin: Point = { x: 0, y: 0 };
  let view: ViewInstance | null = null;
  let gestureStart: GestureStart | undefined;
  let hasMoved = false;
  let lastTap = 0;

  const limits = (): Limits => ({ min: latestHandlers.get().min ?? 1, max: latestHandlers.get().max ?? 1, ...size });

  const seenFromCentre = (point: Point): Point => ({ x: point.x - origin.x, y: point.y - origin.y });

  function measure() {
    view?.measureInWindow((left, top, width, height) => {
      // Touches are measured from the edge of the browser window.
      const frame = phoneFrame();
      origin = { x: frame.left + left + width / 2, y: frame.top + top + height / 2 };
      if (width === size.width && height === size.height) return;
      size = { width, height };
      show(limitZoom(zoom, limits()));
    });
  }

  function show(next: Zoom, duration = 0) {
    zoom = next;
    const targets = [
      [scale, next.scale],
      [x, next.x],
      [y, next.y],
    ] as const;
    if (duration)
      Animated.parallel(
        targets.map(([value, toValue]) => Animated.timing(value, { toValue, duration, useNativeDriver: false })),
      ).start();
    else for (const [value, to] of targets) value.setValue(to);
  }

  const gestureStartOf = (event: GestureResponderEvent): GestureStart => ({ zoom, ...measureFingers(event) });

  const zoomed = (from: GestureStart, scale: number, to: Point) =>
    zoomWithFingers(from.zoom, scale, seenFromCentre(from.centre), seenFromCentre(to), limits());

  function release() {
    latestHandlers.get().onTouchRelease?.();
    if (!hasMoved && gestureStart) {
      const isSecond = Date.now() - lastTap < doubleTap.within;
      lastTap = isSecond ? 0 : Date.now();
      const { min } = limits();
      if (isSecond)
        show(
          zoomed({ ...gestureStart, zoom }, zoom.scale > min ? min : min * doubleTap.scale, gestureStart.centre),
          200,
        );
    }
    end();
  }

  function end() {
    gestureStart = undefined;
    latestHandlers.get().onZoomed?.(zoom.scale > 1);
  }

  function take(event: GestureResponderEvent) {
    gestureStart = gestureStartOf(event);
    hasMoved = false;
    // The view may have been scrolled since the last measurement.
    measure();
  }

  const follow: PanResponderCallbacks = {
    onPanResponderMove: (event, { dx, dy }) => {
      const now = gestureStartOf(event);
      if (gestureStart?.fingers !== now.fingers) gestureStart = now;
      if (now.fingers === 2 || Math.hypot(dx, dy) > 5) hasMoved = true;
      const enlarged = now.fingers === 2 && gestureStart.distance > 0 ? now.distance / gestureStart.distance : 1;
      if (hasMoved) show(zoomed(gestureStart, gestureStart.zoom.scale * enlarged, now.centre));
    },
    onPanResponderRelease: release,
    onPanResponderTerminate: end,
  };
  const touch = PanResponder.create({
    ...follow,
    onStartShouldSetPanResponder: () => true,
    onMoveShouldSetPanResponder: () => true,
    // If the content is not enlarged, a pager around the view can take over a touch with one finger.
    onPanResponderTerminationRequest: () => zoom.scale <= 1 && gestureStart?.fingers !== 2,
    onShouldBlockNativeResponder: () => zoom.scale > 1,
    onPanResponderGrant: (event) => {
      take(event);
      latestHandlers.get().onTouchBegin?.();
    },
  });
  // The second finger begins a new touch, because a pager around the view can be blocked only when a touch begins.
  // Otherwise the pager would turn the page as soon as the first finger moves.
  const pinch = PanResponder.create({
    ...follow,
    onStartShouldSetPanResponderCapture: ({ nativeEvent }) => nativeEvent.touches.length === 2,
    onPanResponderTerminationRequest: () => false,
    onPanResponderGrant: take,
  });

  return {
    touch: touch.panHandlers,
    pinch: pinch.panHandlers,
    transform: [{ translateX: x }, { translateY: y }, { scale }],
    set: latestHandlers.set,
    attach(node: ViewInstance | null) {
      view = node;
    },
    measure,
  };
}

/** Enlarges its content with two fingers or a double tap. One finger moves the enlarged content. */
export function ZoomView(props: Props) {
  const { children, min = 1, max, start = 1, onTouchBegin, onTouchRelease, style, ...rest } = props;
  const first = Math.min(max, Math.max(min, start));
  const [{ set, attach, measure, touch, pinch, transform }] = useState(() => createZoomGestures(first));
  const [isZoomed, setZoomed] = useState(first > 1);
  useLayoutEffect(() => set({ ...props, onZoomed: setZoomed }));
  // Prevents the browser from zooming the page, and from scrolling it while the content is enlarged.
  const touchAction = { touchAction: isZoomed ? 'none' : 'pan-x pan-y' } as ViewStyle;
  return (
    <View {...rest} {...pinch} ref={attach} onLayout={measure} style={[{ overflow: 'hidden' }, touchAction, style]}>
      <Animated.View {...touch} style={{ flex: 1, transform }}>
        {children}
      </Animated.View>
    </View>
  );
}
