import { type ReactNode, useLayoutEffect, useState } from 'react';
import { Animated, type StyleProp, type ViewStyle } from '@/platform/ui';
import { createPinchZoom, type ZoomHandlers } from './gestures';

type Props = ZoomHandlers & { style?: StyleProp<ViewStyle>; children: ReactNode };

/**
 * A picture that can be enlarged with two fingers. Dragging it with one finger shows the next or previous picture, or
 * closes the zoom view.
 */
export function ZoomCarouselItem({ style, children, ...handlers }: Props) {
  const [{ panHandlers, set, transform }] = useState(createPinchZoom);
  useLayoutEffect(() => set(handlers));
  return (
    <Animated.View {...panHandlers} style={[noBrowserGesturesStyle, style, { transform }]}>
      {children}
    </Animated.View>
  );
}

/** Keeps the browser from scrolling or zooming the page during a gesture on the picture. */
const noBrowserGesturesStyle = { touchAction: 'none' } as ViewStyle;
