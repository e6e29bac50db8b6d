import { createElement, Fragment, memo } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { InFrontContext } from '@/platform/ui/inFront';
import { useKeyboardHeight } from '@/platform/ui/KeyboardAvoidingArea';
import { ErrorBoundary } from './ErrorBoundary';
import { getMotionStyle } from './motion';
import { navigation } from './navigation';
import { backgroundOf } from './options';
import { getTabBarOptions, isOverCurrentContext, type Screen, type ScreenStack } from './state';
import { clippedStyle, frameId, hiddenStyle, unreachableProps } from './system';
import { TabBar } from './TabBar';
import { TopBar } from './TopBar';
import type { Props } from './types';
import { createVisibilityLookup, type View as Drawn, getMountedStacks, type Motion, type Visibility } from './view';

/** Draws all mounted screens: the root at the bottom, then the modals, and the overlays on top. */
export function Layers({ drawn }: { drawn: Drawn }) {
  const { state, motion } = drawn;
  const { stacks, modals } = getMountedStacks(drawn);
  const placeOf = createVisibilityLookup(drawn);
  const bottomTabs = getTabBarOptions(state);
  // Hides the tab bar while the keyboard is open, because there is little room above the keyboard.
  const isTyping = useKeyboardHeight() > 0;
  const hasTabBar = Boolean(state.tabs) && !isTyping && bottomTabs.visible !== false;
  const insets = useSafeAreaInsets();
  const framesOf = (stack: ScreenStack, isModal = false) =>
    stack.screens.map((screen, at) => (
      <Frame
        key={screen.key}
        screen={screen}
        place={placeOf(screen.key)}
        transition={motion?.key === screen.key ? motion : undefined}
        isModal={isModal}
        isSeeThrough={isModal && isOverCurrentContext(stack)}
        canGoBack={at > 0}
      />
    ));
  return (
    <>
      <View style={styles.layer}>
        <View style={[styles.stacks, clippedStyle]}>
          {/*
           * The tab bar already leaves room for the phone's own buttons, so the screens above it need no bottom inset.
           */}
          <SafeAreaInsetsContext value={hasTabBar ? { ...insets, bottom: 0 } : insets}>
            {stacks.map((stack) => (
              <Fragment key={stack.key}>{framesOf(stack)}</Fragment>
            ))}
          </SafeAreaInsetsContext>
        </View>
        {state.tabs && hasTabBar && (
          <View {...(state.modals.length > 0 && unreachableProps)}>
            <TabBar stacks={state.stacks} selected={state.tabs.selected} options={bottomTabs} />
          </View>
        )}
      </View>
      {modals.map((modal) => (
        <Animated.View key={modal.key} style={[styles.layer, styles.open, getMotionStyle(motion, modal.key)]}>
          {framesOf(modal, true)}
        </Animated.View>
      ))}
      {state.overlays.map((overlay) => (
        <View key={overlay.key} style={[styles.layer, !overlay.options.overlay?.interceptTouchOutside && styles.open]}>
          <ErrorBoundary isHiddenOnError>
            <Content component={overlay.component} componentId={overlay.id} passProps={overlay.passProps} />
          </ErrorBoundary>
        </View>
      ))}
    </>
  );
}

type FrameProps = {
  screen: Screen;
  place: Visibility;
  transition?: Motion;
  isModal: boolean;
  isSeeThrough: boolean;
  canGoBack: boolean;
};

// React Compiler does not memoise the items of a list. With `memo`, only the screens that have changed are drawn again.
const Frame = memo(function Frame({ screen, place, transition, isModal, isSeeThrough, canGoBack }: FrameProps) {
  const { id, key, component, passProps, options } = screen;
  if (!component) return null;
  const { topBar = {} } = options;
  const hasBar = topBar.visible ?? Boolean(topBar.title?.text || topBar.leftButtons || topBar.rightButtons);
  const close = canGoBack ? navigation.pop : navigation.dismissModal;
  const leave = canGoBack || isModal ? () => close(id).catch(() => {}) : undefined;
  const backgroundColor = backgroundOf(options) ?? (isSeeThrough ? undefined : '#FFFFFF');
  return (
    <Animated.View
      id={frameId(screen)}
      tabIndex={-1}
      role={isModal ? 'dialog' : undefined}
      aria-modal={isModal || undefined}
      aria-label={isModal ? topBar.title?.text : undefined}
      style={[
        styles.layer,
        styles.frame,
        { backgroundColor },
        place === 'hidden' && hiddenStyle,
        getMotionStyle(transition, key),
      ]}
      {...(place !== 'front' && unreachableProps)}
    >
      {hasBar && <TopBar componentId={id} options={topBar} canGoBack={canGoBack} />}
      <View style={styles.content}>
        <ErrorBoundary leave={leave}>
          <InFrontContext value={place === 'front'}>
            <Content component={component} componentId={id} passProps={passProps} />
          </InFrontContext>
        </ErrorBoundary>
      </View>
    </Animated.View>
  );
});

type ContentProps = { component: Screen['component']; componentId: string; passProps: Props };

function Content({ component, componentId, passProps }: ContentProps) {
  return component
    ? createElement(component as React.ComponentType<object>, { ...passProps, componentId } as object)
    : null;
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
  open: { pointerEvents: 'box-none' },
  stacks: { flex: 1 },
  frame: { outlineWidth: 0 },
  content: { flex: 1 },
});
