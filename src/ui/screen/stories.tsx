import { Provider } from 'react-redux';
import type { StoryGroup } from '@/design/stories/page';
import { palette, typography } from '@/design/theme';
import { trKeys } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { actionCreators, configureStore, reducers } from '@/store';
import { HeaderElementPresetCombo } from './headerElements';
import { SearchBar } from './SearchBar';
import { ScreenTheme } from './theme';
import { type ScreenStyle, withScreenStyle } from './withScreenStyle';

const { light, dark } = ScreenTheme;
const { searchAndCart, coinsIcon, setting } = HeaderElementPresetCombo;
const title = trKeys.Bag.SHOPPING_BAG;

const Content = () => (
  <View style={styles.content}>
    <Text style={typography.meta}>The screen begins here.</Text>
  </View>
);

const headers: (ScreenStyle & { navTransitionType: 'push' | 'showModal' })[] = [
  { theme: light, navTransitionType: 'push', headerTitleScreen: title, rightHeaderElements: searchAndCart },
  { theme: light, navTransitionType: 'showModal', headerTitle: 'A title that is far too long for the bar' },
  { theme: light, navTransitionType: 'push', headerTitleScreen: title, headerStepIndicator: { current: 2, total: 3 } },
  { theme: light, navTransitionType: 'push', headerTitleScreen: title, showCountrySelector: true, showSearchBar: true },
  { theme: light, navTransitionType: 'push', useFullScreenSearchBar: true },
  {
    theme: dark,
    navTransitionType: 'showModal',
    headerTitleScreen: title,
    rightHeaderElements: [...coinsIcon, ...setting],
    style: { backgroundColor: palette.denim },
  },
];

const Screen = withScreenStyle(Content, {});

function Headers() {
  const store = configureStore(undefined, reducers.vka);
  actionCreators.cart.setMiniCart(store.dispatch, 2);
  return (
    <Provider store={store}>
      <View style={styles.screens}>
        {headers.map((header, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the list is fixed
          <Screen key={at} componentId="CatalogueScreen" {...header} />
        ))}
      </View>
    </Provider>
  );
}

export const screenStories: StoryGroup = {
  title: 'Screen frame',
  stories: {
    Headers: () => <Headers />,
    'Search bars': () => (
      <View style={styles.bars}>
        <SearchBar componentId="CatalogueScreen" />
        <View style={styles.bar}>
          <SearchBar componentId="CatalogueScreen" showScanAndSearch />
        </View>
        <View style={styles.bar}>
          <SearchBar componentId="CatalogueScreen" showScanAndSearch isStoreModeActive />
        </View>
      </View>
    ),
  },
};

const styles = StyleSheet.create({
  screens: { flex: 1, gap: 8, backgroundColor: palette.greyBackground },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  bars: { gap: 24, paddingVertical: 16 },
  bar: { height: 52, paddingHorizontal: 10 },
});
