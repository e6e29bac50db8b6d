import { type ComponentType, useEffect, useSyncExternalStore } from 'react';
import { Platform, StatusBar, StyleSheet, View } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { device, exitApp, watchReducedMotion } from '@/platform/device';
import { DialogLayer, pressDialogBack, useDialogs } from '@/platform/dialogs/DialogLayer';
import { backKey } from '@/platform/events';
import { KeyboardAvoidingArea } from '@/platform/ui/KeyboardAvoidingArea';
import { createBackSwipe } from './backSwipe';
import { getRequestedState } from './commands';
import { Layers } from './layers';
import { sendAppLaunched } from './listeners';
import { navigation } from './navigation';
import { getAllStacks, getVisibleScreens, isOverCurrentContext } from './state';
import { adaptToFrontScreen, clippedStyle, onBackKey, unreachableProps } from './system';
import { isClosing, view } from './view';

// The stage panel is loaded inside the condition, so that store builds do not contain it.
let StagePanel: ComponentType | undefined;
if (__DEV__ || process.env.EXPO_PUBLIC_STAGE === '1') {
  ({ StagePanel } = require('@/platform/stage/StagePanel') as typeof import('@/platform/stage/StagePanel'));
  require('./trial');
}

const ignoreError = () => {};

/** Returns a function that closes the front screen, or undefined if that is the first screen of a tab or of the app. */
function getFrontCloser() {
  const state = getRequestedState();
  const [front] = getVisibleScreens(state);
  const stack = front && getAllStacks(state).find(({ screens }) => screens.includes(front));
  if (!stack) return;
  if (stack.screens.length > 1) return () => navigation.pop(front.id);
  if (state.modals.includes(stack)) return () => navigation.dismissModal(front.id);
}

/**
 * Handles a press on the back key, or the gestures that replace it on iPhones. An open dialog comes first, then the
 * handlers that are registered with `backKey`. If none of them handles the press, closes the front screen or leaves the
 * app.
 */
function pressBack() {
  if (pressDialogBack()) return;
  // Ignores a second press while a screen is still closing, because it was meant for that screen.
  if (isClosing(view.current()) || backKey.press()) return;
  const close = getFrontCloser();
  if (close) close().catch(ignoreError);
  else if (device.os === 'android') exitApp();
}

/** Popups ignore the swipe, because iPhone users do not expect it there and could lose what they have typed. */
function canSwipeBack() {
  const modal = getRequestedState().modals.at(-1);
  return getFrontCloser() !== undefined && !(modal && isOverCurrentContext(modal));
}

/** Android has this gesture itself. */
const backSwipeProps = Platform.OS === 'ios' && createBackSwipe(canSwipeBack, pressBack);

/** Shows every screen that `navigation` has opened, and the open dialogs above them. */
function Screens() {
  const drawn = useSyncExternalStore(view.onChange, view.current, view.current);
  const dialogs = useDialogs();
  const [front] = getVisibleScreens(drawn.state);
  const isCovered = dialogs.length > 0;

  useEffect(() => {
    const undo = [view.attach(), onBackKey(pressBack), watchReducedMotion()];
    sendAppLaunched();
    return () => {
      for (const end of undo) end();
    };
  }, []);

  // React runs the effects of new screens before this effect. So the screens have added their listeners when
  // `view.resolvePendingDraws` lets the navigation commands continue and send their events.
  useEffect(() => {
    if (drawn === view.current()) view.resolvePendingDraws();
  }, [drawn]);

  useEffect(() => {
    if (!front || isCovered) return;
    // The timer combines several changes in a row, because each call forces the browser to calculate the layout.
    const timer = setTimeout(() => adaptToFrontScreen(front));
    return () => clearTimeout(timer);
  }, [front, isCovered]);

  return (
    <>
      <StatusBar barStyle={front?.options.statusBar?.style === 'light' ? 'light-content' : 'dark-content'} />
      <View
        style={[styles.host, !front && styles.start, clippedStyle]}
        // The gesture for "back" of the iPhone's screen reader.
        onAccessibilityEscape={pressBack}
        {...backSwipeProps}
        {...(isCovered && unreachableProps)}
      >
        <Layers drawn={drawn} />
      </View>
      <DialogLayer dialogs={dialogs} />
    </>
  );
}

export const NavigationHost = () => (
  // `KeyboardAvoidingArea` is outside the safe area provider, so that the screens leave no margin at the lower edge of
  // the phone while the keyboard covers it.
  <KeyboardAvoidingArea style={styles.room}>
    <SafeAreaProvider initialMetrics={initialWindowMetrics ?? noInsets}>
      <Screens />
      {StagePanel && <StagePanel />}
    </SafeAreaProvider>
  </KeyboardAvoidingArea>
);

const noInsets = { frame: { x: 0, y: 0, width: 0, height: 0 }, insets: { top: 0, right: 0, bottom: 0, left: 0 } };

const styles = StyleSheet.create({
  room: { flex: 1 },
  host: { flex: 1, backgroundColor: '#FFFFFF' },
  // The phone hides the launch screen as soon as the app draws anything. This background is as dark as the launch
  // screen and the first screen, so that nothing flashes between them.
  start: { backgroundColor: '#070B21' },
});
