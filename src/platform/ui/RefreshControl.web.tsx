import { useRef } from 'react';
import {
  ActivityIndicator,
  type GestureResponderEvent,
  type RefreshControlProps,
  StyleSheet,
  View,
} from 'react-native';

const minPullDistance = 80;

/** Wraps a scroll view. Pulling the top of the scroll view down calls `onRefresh`. */
export function RefreshControl({ refreshing, onRefresh, tintColor, style, children }: RefreshControlProps) {
  const start = useRef<number>(undefined);
  const startPull = ({ currentTarget, nativeEvent }: GestureResponderEvent) => {
    const scroller = (currentTarget as unknown as HTMLElement).lastElementChild;
    start.current = scroller?.scrollTop === 0 ? nativeEvent.touches[0]?.pageY : undefined;
  };
  const endPull = ({ nativeEvent }: GestureResponderEvent) => {
    const pullDistance = (nativeEvent.changedTouches[0]?.pageY ?? 0) - (start.current ?? Number.POSITIVE_INFINITY);
    if (pullDistance > minPullDistance && !refreshing) onRefresh?.();
  };
  return (
    <View style={style} onTouchStart={startPull} onTouchEnd={endPull}>
      {refreshing && <ActivityIndicator color={tintColor} style={styles.indicator} />}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ indicator: { padding: 12 } });
