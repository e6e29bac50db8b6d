import { type ReactNode, useLayoutEffect, useState } from 'react';
import { Animated, type StyleProp, type ViewStyle } from '@/platform/ui';
import { createPinch, type ZoomHandlers } from './gestures';

type Props = ZoomHandlers & { style?: StyleProp<ViewStyle>; children: ReactNode };

/** A picture that fingers enlarge, turn and drag away. */
export function ZoomCarouselItem({ style, children, ...handlers }: Props) {
  const [{ panHandlers, set, transform }] = useState(createPinch);
  useLayoutEffect(() => set(handlers));
  return (
    <Animated.View {...panHandlers} style={[ownGestures, style, { transform }]}>
      {children}
    </Animated.View>
  );
}

/** The browser must leave to us what it would make a gesture of its own of. */
const ownGestures = { touchAction: 'none' } as ViewStyle;
