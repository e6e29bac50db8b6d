import { useSyncExternalStore } from 'react';
import { createPortal } from 'react-dom';
import { type InputAccessoryViewProps, View } from 'react-native';
import { barMeasured, heightOfKeys, onBar, openBar } from './keyboard.web';

const subscribe = (changed: () => void) => onBar(changed).remove;

/** Lies on the keyboard of the inputs that name it, hence never without one. */
export function InputAccessoryView({ nativeID, backgroundColor, style, children }: InputAccessoryViewProps) {
  const open = useSyncExternalStore(subscribe, openBar);
  if (!nativeID || open !== nativeID) return null;
  const place = { position: 'fixed' as 'absolute', left: 0, right: 0, bottom: heightOfKeys(), zIndex: 1 };
  // A press on the bar must not take the focus from the input.
  const keepFocus = { onMouseDown: (event: Event) => event.preventDefault() };
  // What scrolls would clip it.
  return createPortal(
    <View
      {...keepFocus}
      style={[place, { backgroundColor }, style]}
      onLayout={({ nativeEvent }) => barMeasured(nativeEvent.layout.height)}
    >
      {children}
    </View>,
    document.body,
  );
}
