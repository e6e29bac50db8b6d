import type { ComponentType } from 'react';
import type { KLNetwork } from '@/core/network';
import type { env } from '@/env';
import type { Component, Loaded, Options, TopBarButton } from '@/platform/navigation';
import type { ImageSourcePropType } from '@/platform/ui';
import type { Navigator } from './Navigator';

type ButtonDeclaration = { button: TopBarButton; action: (navigator: Navigator) => void };

/** A component, and what it may declare about its screen. */
export type Screen = ComponentType<never> & {
  options?: Loaded['options'];
  leftButtons?: ButtonDeclaration[];
  rightButtons?: ButtonDeclaration[];
  disableTracking?: boolean;
};

/** Functions that load a screen, so that the start only loads the screens that it shows. */
export type Screens = Readonly<Record<string, () => Screen>>;

export type Tab = {
  name: string;
  id?: string;
  options?: Options;
  /** Outdated, like `icon` and `selectedIcon`: use `options`. */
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
  /** By default, an app has tabs. */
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
  /** Used for names without a registered screen: goes to the root of the stack, to a layout, or to this screen. */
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
