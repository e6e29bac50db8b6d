import { getGlobalProperties } from '@/core/analytics';
import { trackFavoritesButtonClicks } from '@/core/analytics/favorites';
import { sendNamedEvent } from '@/core/analytics/send';
import { isBoth, isLoyalty } from '@/core/appType';
import { favoritesEnabled, hasBagTab } from '@/core/featureFlags';
import { NavigationService } from '@/core/navigation';
import type { TabKey } from '@/core/runtime';
import { imgRes } from '@/design/resources/pictures';
import { fontFamily, palette } from '@/design/theme';
import { edition } from '@/env';
import { tr, trKeys } from '@/i18n';
import { device } from '@/platform/device';
import { type NavigationEvents, navigation, type Options, type StackLayout } from '@/platform/navigation';
import { getState } from '@/store';
import { automation } from '@/ui/automation';

const { BottomTab } = trKeys;
const { BottomTabs } = automation.id;

/** The first screen of each tab. The name of such a screen is also its id. */
export const rootComponentIds = {
  discover: 'DiscoverScreen',
  home: 'HomeScreen',
  bag: 'CartScreen',
  profile: 'ProfileScreen',
  favorites: 'FavoritesScreen',
} as const;

const tabs = {
  DISCOVER: {
    id: rootComponentIds.discover,
    label: BottomTab.DISCOVER,
    automationId: BottomTabs.Discover,
    icon: imgRes.crestActive,
    linkId: 'Discover',
  },
  COMMERCE: {
    id: rootComponentIds.home,
    label: BottomTab.HOME,
    automationId: BottomTabs.Shop,
    icon: imgRes.shopActive,
    linkId: 'Homepage',
  },
  FAVORITES: {
    id: rootComponentIds.favorites,
    label: BottomTab.FAVORITES,
    automationId: BottomTabs.Favorites,
    icon: imgRes.favoritesActive,
    linkId: '',
  },
  BAG: {
    id: rootComponentIds.bag,
    label: BottomTab.BAG,
    automationId: BottomTabs.Bag,
    icon: imgRes.cartActive,
    linkId: '',
  },
  PROFILE: {
    id: rootComponentIds.profile,
    label: BottomTab.PROFILE,
    automationId: BottomTabs.Account,
    icon: imgRes.profileActive,
    linkId: 'Account',
  },
} satisfies Record<TabKey, object>;

/** The current tabs, from left to right. */
let shownTabs: TabKey[] = [];
let shownBadge = '';

/** Returns true if the current tab bar has this tab. */
export function hasTab(rootId: string): boolean {
  const { root } = navigation.tree();
  return root?.type === 'BottomTabs' && root.children.some(({ children }) => children[0]?.name === rootId);
}

/** @public For screens that need the current label or the test id of a tab. */
export function getTabInfo(rootId: string) {
  const tab = Object.values(tabs).find(({ id }) => id === rootId);
  return tab && { tabName: tr.string(tab.label), automationId: tab.automationId };
}

function createTabLayout(key: TabKey): StackLayout {
  const { id, label, icon, automationId } = tabs[key];
  const options: Options = {
    bottomTabs: { animate: false, titleDisplayMode: 'alwaysHide' },
    bottomTab: {
      icon,
      text: tr.string(label),
      iconColor: palette.grey,
      textColor: palette.grey,
      selectedIconColor: palette.red,
      selectedTextColor: palette.red,
      fontFamily: fontFamily.arial,
      fontSize: 12,
      testID: automationId,
      badge: key === 'BAG' ? getBagBadge() : undefined,
      badgeColor: palette.red,
    },
  };
  const children = [{ component: { id, name: id } }];
  return { stack: { ...(device.os === 'ios' && { id }), children, options } };
}

/** Computes the tabs at each call, because another country may have other tabs. */
export function generateTabs(): { key: TabKey; layout: StackLayout }[] {
  const isShown: Record<TabKey, boolean> = {
    DISCOVER: true,
    COMMERCE: !isLoyalty(),
    FAVORITES: edition().showFavoritesInBottomTab(favoritesEnabled()),
    BAG: hasBagTab(),
    PROFILE: true,
  };
  return (Object.keys(tabs) as TabKey[])
    .filter((key) => isShown[key])
    .map((key) => ({ key, layout: createTabLayout(key) }));
}

/** Replaces all open screens with the tabs. */
export async function showTabs(initialTab?: TabKey) {
  const generated = generateTabs();
  shownTabs = generated.map(({ key }) => key);
  saveCurrentTab(getTabPosition(initialTab));
  await navigation.setRoot({
    bottomTabs: {
      id: 'bottomTabs',
      children: generated.map(({ layout }) => layout),
      options: { bottomTabs: { currentTabIndex: getTabPosition(initialTab) } },
    },
  });
}

export function saveCurrentTab(position: number) {
  NavigationService.setCurrentTabIndex(position);
  NavigationService.setCurrentRootScreenName(tabs[getTabKey(position)].id);
}

const getTabPosition = (key: TabKey = 'DISCOVER') => Math.max(0, shownTabs.indexOf(key));

export const getTabKey = (position: number): TabKey => shownTabs[position] ?? 'DISCOVER';

export const setActiveTab = (key: TabKey, componentId: string) =>
  navigation.mergeOptions(componentId, { bottomTabs: { currentTabIndex: getTabPosition(key) } });

function getBagBadge() {
  // India's shop sends only `totalItems`.
  const { totalItems, totalUnitCount = totalItems } = getState().cart.data;
  return String(totalUnitCount || '');
}

/** Keeps the number on the bag tab up to date, no matter what has changed the bag. */
export function updateCartBadge() {
  const badge = getBagBadge();
  if (badge === shownBadge) return;
  shownBadge = badge;
  navigation.mergeOptions(rootComponentIds.bag, { bottomTab: { badge } });
}

export function refreshBottomTabs() {
  for (const { id, label } of Object.values(tabs))
    navigation.mergeOptions(id, { bottomTab: { text: tr.string(label) } });
}

type TabSelectedEvent = NavigationEvents['tabSelected'][0];

export function trackSectionsNavigation({ selectedTabIndex, unselectedTabIndex }: Omit<TabSelectedEvent, 'byUser'>) {
  const { id, linkId } = tabs[getTabKey(selectedTabIndex)];
  if (selectedTabIndex === unselectedTabIndex) {
    // The current tab was pressed again. iOS then returns to the first page of the tab by itself, but Android does not.
    if (device.os === 'android' && isBoth()) navigation.popToRoot(id).catch(() => {});
    return;
  }
  if (id === rootComponentIds.favorites) trackFavoritesButtonClicks('Navigation Click', 'Favorites');
  sendNamedEvent('Navigation Click', { link_id: linkId, ...getGlobalProperties() });
}
