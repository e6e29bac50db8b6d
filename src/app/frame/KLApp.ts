import type { Store } from 'redux';
import { KLNetwork } from '@/core/network';
import { afterInteractions, device } from '@/platform/device';
import { type ComponentLayout, navigation, type ScreenEvent } from '@/platform/navigation';
import { keyValueStore } from '@/platform/storage';
import { updates } from '@/platform/updates';
import { createReduxStore, type RootState } from '@/store';
import { shouldShowDevMenu } from './devMenu';
import { NotFound } from './NotFound';
import { createTabStack, defaultIdFromName } from './tabs';
import type { AppConfig, Screen } from './types';
import { wrapScreen } from './wrapScreen';

/** Returns the names of the tabs' first screens, or `undefined` before there are tabs. */
function getFirstScreenNames() {
  const { root } = navigation.tree();
  return root?.type === 'BottomTabs' ? root.children.map(({ children }) => children[0]?.name) : undefined;
}

/** An app described by its configuration. Creates the store, registers the screens and shows the first one. */
export class KLApp {
  readonly api: KLNetwork;
  /** Set by `initApp`, shortly after the constructor has returned. It exists before any screen is rendered. */
  store!: Store<RootState>;

  constructor(readonly appConfig: AppConfig) {
    this.api = new KLNetwork(appConfig.remote);
    updates
      ?.running()
      .then((update) => {
        if (update) appConfig.codePushVersionLabel = update.label;
      })
      .catch(console.warn);
    this.startApp().catch(console.error);
  }

  async updatedInitialState(useUncached?: boolean, context?: object): Promise<object> {
    const { initialState = {}, cachedData, uncachedData } = this.appConfig;
    const load = async (loader: typeof cachedData, state: object) =>
      loader ? (await loader({ initialState: state, variables: {} }, context)).initialState : state;
    const state = await load(cachedData, initialState);
    return useUncached === false ? state : load(uncachedData, state);
  }

  async initApp() {
    this.store = createReduxStore(await this.updatedInitialState());
    this.registerScreens();
  }

  registerScreens() {
    const { screens, notFoundRedirect } = this.appConfig;
    const register = (name: string, load: () => Screen) => navigation.register(name, () => wrapScreen(load(), this));
    if (shouldShowDevMenu())
      register('devMenu', () => (require('../devMenu/DevMenu') as typeof import('../devMenu/DevMenu')).DevMenu);
    if (notFoundRedirect)
      register('*', () => (typeof notFoundRedirect === 'function' ? notFoundRedirect : NotFound(notFoundRedirect)));
    for (const [name, load] of Object.entries(screens)) register(name, load);
  }

  async startApp() {
    await this.initApp();
    const { appType, defaultOptions, popToRootOnTabPressAndroid, tabs } = this.appConfig;
    const isSingleScreen = appType === 'singleScreen';
    if (shouldShowDevMenu()) navigation.on('didAppear', this.screenChangeListener);
    if (!isSingleScreen && popToRootOnTabPressAndroid && device.os === 'android') {
      navigation.on('tabSelected', ({ selectedTabIndex, unselectedTabIndex }) => {
        const tab = tabs?.[selectedTabIndex];
        if (!tab || selectedTabIndex !== unselectedTabIndex) return;
        navigation.popToRoot(tab.id ?? defaultIdFromName(tab.name)).catch(console.warn);
      });
    }
    navigation.on('appLaunched', () => {
      if (defaultOptions) navigation.setDefaultOptions(defaultOptions);
      const started = isSingleScreen ? this.startSingleScreenApp() : this.startTabApp();
      started.catch((error) => console.warn('KLApp setRoot error: ', error));
    });
  }

  async startSingleScreenApp() {
    const { screen } = this.appConfig;
    if (!screen) throw new Error('screen must be defined in the app config to start a singleScreen app');
    const [saved] = await this.getSavedScreen();
    if (saved) this.openOverTabs(saved);
    await afterInteractions();
    await navigation.setRoot({ stack: { children: [{ component: screen }] } });
  }

  /**
   * Opens a screen once the tabs are shown. A screen that opened earlier could disappear when the tabs appear, or could
   * block the app start.
   */
  openOverTabs(layout: ComponentLayout) {
    const appearances = navigation.on('didAppear', ({ componentId }) => {
      const tabs = getFirstScreenNames();
      if (!tabs) return;
      appearances.remove();
      if (!tabs.includes(layout.component.name)) navigation.push(componentId, layout).catch(console.warn);
    });
  }

  async startTabApp() {
    const { tabs, bottomTabsId = 'bottomTabsId', bottomTabsOptions } = this.appConfig;
    if (!tabs?.length) throw new Error('One or more tabs must be defined in the app config to start a tabbed app');
    const saved = await this.getSavedScreen();
    const children = tabs.map((tab, at) => createTabStack(tab, at ? [] : saved));
    await afterInteractions();
    await navigation.setRoot({ bottomTabs: { id: bottomTabsId, children, options: bottomTabsOptions } });
  }

  /** Saves the current page if the developer has chosen "Keep Last Page", so that a reload can open it again. */
  screenChangeListener = async (event: ScreenEvent) => {
    if (!getFirstScreenNames()) return;
    try {
      if ((await keyValueStore.get('devKeepPage')) === 'true')
        await keyValueStore.set('lastScreen', JSON.stringify(event));
    } catch (error) {
      console.error(error);
    }
  };

  async getSavedScreen(): Promise<ComponentLayout[]> {
    if (!shouldShowDevMenu()) return [];
    try {
      if ((await keyValueStore.get('devKeepPage')) !== 'true') return [];
      const text = await keyValueStore.get('lastScreen');
      if (!text) return [];
      const { componentName, passProps } = JSON.parse(text) as ScreenEvent;
      return Object.hasOwn(this.appConfig.screens, componentName)
        ? [{ component: { name: componentName, passProps } }]
        : [];
    } catch {
      console.warn('Unable to restore screen');
      return [];
    }
  }
}
