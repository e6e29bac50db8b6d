import { createContext, use, useEffect, useState } from 'react';
import { View, type ViewProps } from 'react-native';
import { keyboard } from './keyboard';
import type { KeyboardPlace } from './keyboardPlace';

const HeightContext = createContext(0);

/** Of the open keyboard; 0 while it is closed. Nobody needs it to make room: everything ends above the keyboard. */
export const useKeyboardHeight = (): number => use(HeightContext);

/**
 * Ends where the open keyboard begins. It stands once, around the whole app. Some phones make the window smaller by
 * themselves, hence only what the keyboard really covers counts.
 */
export function KeyboardRoom({ style, ...props }: ViewProps) {
  const [bottom, setBottom] = useState(0);
  const [place, setPlace] = useState<KeyboardPlace>();
  useEffect(() => {
    const sub = keyboard.follow(setPlace);
    return () => sub.remove();
  }, []);
  const covered = place ? Math.max(bottom - place.top, 0) : 0;
  return (
    <HeightContext value={place?.height ?? 0}>
      <View
        {...props}
        style={[style, { paddingBottom: covered }]}
        onLayout={({ nativeEvent: { layout } }) => setBottom(layout.y + layout.height)}
      />
    </HeightContext>
  );
}
