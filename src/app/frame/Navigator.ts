import {
  type BoundView,
  type Component,
  type ComponentLayout,
  navigation,
  type Options,
  type Props,
  type StackLayout,
} from '@/platform/navigation';
import { defaultIdFromName } from './tabs';
import type { Tab } from './types';

const warnAboutDeprecation = (name: string) => console.warn(`${name} has been deprecated. Please use mergeOptions`);

/** Navigation for one screen. Each method acts on this screen, unless it gets the id of another one. */
export class Navigator {
  constructor(
    readonly componentId: string,
    readonly tabs: Tab[] = [],
  ) {}

  push = (layout: ComponentLayout, componentId = this.componentId) => navigation.push(componentId, layout);
  pop = (options?: Options, componentId = this.componentId) => navigation.pop(componentId, options);
  popToRoot = (options?: Options, componentId = this.componentId) => navigation.popToRoot(componentId, options);
  popTo = (options?: Options, componentId = this.componentId) => navigation.popTo(componentId, options);
  setStackRoot = (layout: ComponentLayout | ComponentLayout[], componentId = this.componentId) =>
    navigation.setStackRoot(componentId, layout);
  showModal = (layout: StackLayout | ComponentLayout) => navigation.showModal(layout);
  dismissModal = (options?: Options, componentId = this.componentId) => navigation.dismissModal(componentId, options);
  dismissAllModals = (options?: Options) => navigation.dismissAllModals(options);
  updateProps = (props: Props, componentId = this.componentId) => navigation.updateProps(componentId, props);
  mergeOptions = (options: Options, componentId = this.componentId) => navigation.mergeOptions(componentId, options);
  bindNavigation = (view: BoundView, componentId = this.componentId) => navigation.bind(view, componentId);

  // The remaining methods are for screens that were written for an older navigation library.

  handleDeepLink() {
    console.error('handleDeepLink is no longer offered by the navigation library');
  }

  setOnNavigatorEvent() {
    console.error('setOnNavigatorEvent is no longer offered by the navigation library. Please use bindNavigation');
  }

  resetTo({ screen, title }: { screen: string; title: string }) {
    console.warn('resetTo has been deprecated. Please use setStackRoot');
    const component: Component = { name: screen, options: { topBar: { title: { text: title } } } };
    this.setStackRoot({ component }).catch(console.error);
  }

  setStyle({ navBarTitleTextCentered }: { navBarTitleTextCentered?: boolean }) {
    warnAboutDeprecation('setStyle');
    this.mergeOptions({ topBar: { title: { alignment: navBarTitleTextCentered ? 'center' : 'fill' } } });
  }

  setTabBadge({ tabIndex, badge, badgeColor }: { tabIndex: number; badge: number | null; badgeColor?: string }) {
    warnAboutDeprecation('setTabBadge');
    const tab = this.tabs[tabIndex];
    const icon = tab?.icon ?? tab?.options?.bottomTab?.icon;
    if (!tab || !icon) return;
    const bottomTab = { badge: badge === null ? undefined : String(badge), badgeColor, icon };
    this.mergeOptions({ bottomTab }, tab.id ?? defaultIdFromName(tab.name));
  }

  setTitle({ title }: { title: string }) {
    warnAboutDeprecation('setTitle');
    this.mergeOptions({ topBar: { title: { text: title } } });
  }

  switchToTab({ tabIndex }: { tabIndex: number }) {
    warnAboutDeprecation('switchToTab');
    this.mergeOptions({ bottomTabs: { currentTabIndex: tabIndex } });
  }
}
