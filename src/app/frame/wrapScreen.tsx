import { createElement, useEffect, useState } from 'react';
import { Provider, useDispatch, useSelector } from 'react-redux';
import type { LoadedScreen, ScreenProps } from '@/platform/navigation';
import { StyleSheet, View } from '@/platform/ui';
import { setGlobalData } from '@/store';
import { DevLabel } from './DevLabel';
import { shouldShowDevMenu } from './devMenu';
import type { KLApp } from './KLApp';
import { Navigator } from './Navigator';
import type { FrameProps, Screen } from './types';

type PassedProps = ScreenProps & { testID?: string };
type FrameState = { global: { devMenuHidden?: boolean } };

/** Adds what every screen needs: the store, a navigator, the top-bar buttons and the developer label. */
export const wrapScreen = (screen: Screen, app: KLApp): LoadedScreen => ({
  component: (props: PassedProps) => (
    <Provider store={app.store}>
      <GenericScreen screen={screen} app={app} props={props} />
    </Provider>
  ),
  options: getScreenOptions(screen),
});

function getScreenOptions({ options, leftButtons, rightButtons }: Screen): LoadedScreen['options'] {
  if (typeof options === 'function' || !(leftButtons || rightButtons)) return options;
  const topBar = {
    ...options?.topBar,
    rightButtons: rightButtons?.map(({ button }) => button),
    leftButtons: leftButtons?.map(({ button }) => button),
  };
  return { ...options, topBar };
}

type Props = { screen: Screen; app: KLApp; props: PassedProps };

function GenericScreen({ screen, app: { api, appConfig }, props }: Props) {
  const { componentId, testID } = props;
  const dispatch = useDispatch();
  const devMenuHidden = useSelector(({ global }: FrameState) => global.devMenuHidden);
  const [navigator] = useState(() => new Navigator(componentId, appConfig.tabs));
  const hideDevMenu = () => dispatch(setGlobalData({ devMenuHidden: true }));

  useEffect(() => {
    const { rightButtons = [], leftButtons = [] } = screen;
    const navigationButtonPressed = ({ buttonId }: { buttonId: string }) => {
      for (const { button, action } of [...rightButtons, ...leftButtons]) if (button.id === buttonId) action(navigator);
    };
    const binding = navigator.bindNavigation({ navigationButtonPressed });
    return () => binding.remove();
  }, [screen, navigator]);

  useEffect(() => {
    if (!screen.disableTracking) appConfig.analytics?.screenview(screen, { url: screen.displayName ?? screen.name });
  }, [screen, appConfig]);

  const frame: FrameProps = { appConfig, api, navigator, devMenuHidden, hideDevMenu };
  return (
    <View style={styles.screen}>
      {createElement<object>(screen as React.ComponentType<object>, { ...props, ...frame })}
      {(shouldShowDevMenu() || appConfig.env?.isKEEL) && !devMenuHidden && testID !== 'devMenu' && (
        <DevLabel appConfig={appConfig} hideDevMenu={hideDevMenu} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
