import type { ComponentType } from 'react';
import type { KLNetwork } from '@/core/network';
import type { env } from '@/env';
import type { Component, Loaded, Options, TopBarButton } from '@/platform/navigation';
import type { ImageSourcePropType } from '@/platform/ui';
import type { Navigator } from './Navigator';

type ButtonDeclaration = { button: TopBarButton; action: (navigator: Navigator) => void };

/** What a screen may declare about itself, beside being a component. */
export type Screen = ComponentType<never> & {
  options?: Loaded['options'];
  leftButtons?: ButtonDeclaration[];
  rightButtons?: ButtonDeclaration[];
  disableTracking?: boolean;
};

/** Loaders, so that a start runs only the screens that it draws. */
export type Screens = Readonly<Record<string, () => Screen>>;

export type Tab = {
  name: string;
  id?: string;
  options?: Options;
  /** Older words for what `options` says today. */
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
  /** Everything else is an app with tabs. */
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
  /** Where a name leads that nobody has registered: to the root, to a layout, or to this screen. */
  notFoundRedirect?: true | { component: Component } | Screen;
  devMenuScreens?: Component[];
  version?: string;
  packageJson?: { version: string };
  env?: typeof env.app & { isKEEL?: boolean };
  analytics?: { screenview: (screen: Screen, details: { url: string }) => void };
  codePushVersionLabel?: string;
};

/** What the frame adds to the props that a screen was opened with. */
export type FrameProps = {
  appConfig: AppConfig;
  api: KLNetwork;
  navigator: Navigator;
  devMenuHidden?: boolean;
  hideDevMenu: () => void;
};
