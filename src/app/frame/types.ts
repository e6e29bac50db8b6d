import type { ComponentType } from 'react';
import type { KLNetwork } from '@/core/network';
import type { env } from '@/env';
import type { Component, LoadedScreen, Options, TopBarButton } from '@/platform/navigation';
import type { ImageSourcePropType } from '@/platform/ui';
import type { Navigator } from './Navigator';

type ButtonDeclaration = { button: TopBarButton; action: (navigator: Navigator) => void };

/** The component of a screen, with the options and buttons that it may declare. */
export type Screen = ComponentType<never> & {
  options?: LoadedScreen['options'];
  leftButtons?: ButtonDeclaration[];
  rightButtons?: ButtonDeclaration[];
  disableTracking?: boolean;
};

/** Functions that load the screens, by screen name. The code of a screen is only loaded when the screen is shown. */
export type Screens = Readonly<Record<string, () => Screen>>;

export type Tab = {
  name: string;
  id?: string;
  options?: Options;
  /** Deprecated, like `icon` and `selectedIcon`. Use `options` instead. */
  label?: string;
  icon?: ImageSourcePropType;
  selectedIcon?: ImageSourcePropType;
};

type StateLoader = (
  data: { initialState: object; variables: object },
  context?: object,
) => Promise<{ initialState: object }>;

export type AppConfig = {
  screens: Screens;
  /** The default is `tabs`. */
  appType?: 'singleScreen' | 'tabs';
  /** The first screen of an app without tabs. */
  screen?: Component;
  tabs?: Tab[];
  bottomTabsId?: string;
  bottomTabsOptions?: Options;
  defaultOptions?: Options;
  popToRootOnTabPressAndroid?: boolean;
  initialState?: object;
  cachedData?: StateLoader;
  uncachedData?: StateLoader;
  remote?: ConstructorParameters<typeof KLNetwork>[0];
  /** What opens for an unregistered screen name. `true` means the first page of the current stack. */
  notFoundRedirect?: true | { component: Component } | Screen;
  devMenuScreens?: Component[];
  version?: string;
  packageJson?: { version: string };
  env?: typeof env.app & { isKEEL?: boolean };
  analytics?: { screenview: (screen: Screen, details: { url: string }) => void };
  codePushVersionLabel?: string;
};

/** The props that every screen gets in addition to its own. */
export type FrameProps = {
  appConfig: AppConfig;
  api: KLNetwork;
  navigator: Navigator;
  devMenuHidden?: boolean;
  hideDevMenu: () => void;
};
