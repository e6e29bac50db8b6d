import { createContext, type ReactNode, type SetStateAction, use, useEffect, useLayoutEffect, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { keepFocus, keyboard } from './keyboard';
import type { KeyboardPlace } from './keyboardPlace';

const HeightContext = createContext(0);
const BarContext = createContext<(bar: SetStateAction<ReactNode>) => void>(() => {});

/** Of the open keyboard with its bar; 0 while it is closed. Nobody needs it to make room: everything ends above both. */
export const useKeyboardHeight = (): number => use(HeightContext);

/** 40 high. Lies on the open keyboard for as long as it is drawn: while its input has the focus. */
export function KeyboardBar({ children }: { children: ReactNode }) {
  const setBar = use(BarContext);
  useLayoutEffect(() => {
    setBar(children);
    // It goes together with the keyboard, and stays where the next input brings one, too.
    return () => void requestAnimationFrame(() => setBar((bar) => (bar === children ? undefined : bar)));
  }, [setBar, children]);
  return null;
}

/**
 * Ends where the open keyboard begins. It stands once, around the whole app. Some phones make the window smaller by
 * themselves, hence only what the keyboard really covers counts.
 */
export function KeyboardRoom({ style, children, ...props }: ViewProps) {
  const [bottom, setBottom] = useState(0);
  const [place, setPlace] = useState<KeyboardPlace>();
  const [bar, setBar] = useState<ReactNode>();
  useEffect(() => {
    const sub = keyboard.follow(setPlace);
    return () => sub.remove();
  }, []);
  const covered = place ? Math.max(bottom - place.top, 0) : 0;
  const barHeight = bar && covered > 0 ? 40 : 0;
  return (
    <BarContext value={setBar}>
      <HeightContext value={place ? place.height + barHeight : 0}>
        <View
          {...props}
          style={[style, { paddingBottom: covered + barHeight }]}
          onLayout={({ nativeEvent: { layout } }) => setBottom(layout.y + layout.height)}
        >
          {children}
          {/* There also without a bar, or it would not rise with the keyboard. */}
          <View {...keepFocus} style={[styles.bar, { bottom: covered, height: barHeight }]}>
            {barHeight > 0 && bar}
          </View>
        </View>
      </HeightContext>
    </BarContext>
  );
}

const styles = StyleSheet.create({ bar: { position: 'absolute', left: 0, right: 0, overflow: 'hidden' } });
