import { createContext, type ReactNode, type SetStateAction, use, useEffect, useLayoutEffect, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { keepFocusProps, keyboard } from './keyboard';
import type { KeyboardPlace } from './keyboardPlace';

const KeyboardHeightContext = createContext(0);
const KeyboardBarContext = createContext<(bar: SetStateAction<ReactNode>) => void>(() => {});

/**
 * Returns the height of the open keyboard with its bar, or 0 while it is closed. Screens need not leave room for the
 * keyboard, because the whole app ends above it.
 */
export const useKeyboardHeight = (): number => use(KeyboardHeightContext);

/** A bar on top of the open keyboard, 40 points high. Render it only while its input has the focus. */
export function KeyboardBar({ children }: { children: ReactNode }) {
  const setBar = use(KeyboardBarContext);
  useLayoutEffect(() => {
    setBar(children);
    // Removes the bar one frame later, so that it disappears together with the keyboard, or stays if the next input has
    // the same bar.
    return () => void requestAnimationFrame(() => setBar((bar) => (bar === children ? undefined : bar)));
  }, [setBar, children]);
  return null;
}

/**
 * Shows its content above the open keyboard. Some phones already make the window smaller, so the content becomes
 * shorter only by the part that the keyboard still covers.
 */
export function KeyboardAvoidingArea({ style, children, ...props }: ViewProps) {
  const [bottom, setBottom] = useState(0);
  const [place, setPlace] = useState<KeyboardPlace>();
  const [bar, setBar] = useState<ReactNode>();
  useEffect(() => {
    const sub = keyboard.onMove(setPlace);
    return () => sub.remove();
  }, []);
  const covered = place ? Math.max(bottom - place.top, 0) : 0;
  const barHeight = bar && covered > 0 ? 40 : 0;
  return (
    <KeyboardBarContext value={setBar}>
      <KeyboardHeightContext value={place ? place.height + barHeight : 0}>
        <View
          {...props}
          style={[style, { paddingBottom: covered + barHeight }]}
          onLayout={({ nativeEvent: { layout } }) => setBottom(layout.y + layout.height)}
        >
          {children}
          {/* This view exists even without a bar. Otherwise the bar would not move up together with the keyboard. */}
          <View {...keepFocusProps} style={[styles.bar, { bottom: covered, height: barHeight }]}>
            {barHeight > 0 && bar}
          </View>
        </View>
      </KeyboardHeightContext>
    </KeyboardBarContext>
  );
}

const styles = StyleSheet.create({ bar: { position: 'absolute', left: 0, right: 0, overflow: 'hidden' } });
