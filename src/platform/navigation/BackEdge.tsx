import { useState } from 'react';
import { PanResponder, StyleSheet, View } from 'react-native';

/**
 * The left edge of a screen on iPhones, where a swipe goes back. Android has this gesture itself. The edge lies above
 * the content, so that a list, a map or a picture below it never moves with the same finger.
 */
export function BackEdge({ onSwipe }: { onSwipe: () => void }) {
  const [{ panHandlers }] = useState(() =>
    PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderRelease: (_, { dx, dy }) => {
        if (dx > 50 && dx > 2 * Math.abs(dy)) onSwipe();
      },
    }),
  );
  return <View {...panHandlers} testID="BackEdge" style={styles.edge} />;
}

const styles = StyleSheet.create({
  // Begins below the header, so that it never covers the back button, and is narrower than the margin of most screens.
  edge: { position: 'absolute', top: 120, bottom: 0, left: 0, width: 16 },
});
