import { useSyncExternalStore } from 'react';
import { View, type ViewProps } from 'react-native';
import { device } from '@/platform/device';
import { keyboard } from './keyboard';

function subscribe(changed: () => void) {
  const subs = (['keyboardDidShow', 'keyboardDidHide'] as const).map((name) => keyboard.on(name, changed));
  return () => {
    for (const sub of subs) sub.remove();
  };
}

/** What the open keyboard covers. Android makes the window smaller instead, so nothing is covered there. */
const covered = () => (device.os === 'ios' ? keyboard.height() : 0);

export const useKeyboardHeight = (): number => useSyncExternalStore(subscribe, covered);

/** As high as the open keyboard, so that a page can be scrolled above it. */
export function KeyboardSpacer() {
  return <View style={{ height: useKeyboardHeight() }} />;
}

/** Keeps its content above the open keyboard. */
export function KeyboardAvoiding({ style, ...props }: ViewProps) {
  return <View {...props} style={[style, { paddingBottom: useKeyboardHeight() }]} />;
}
