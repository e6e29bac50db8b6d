import { appScanToLearn, bottomBagEnabled } from '@/core/featureFlags';
import { isMerak } from '@/env';
import { HeaderElementPresetCombo, type ScreenStyle, ScreenTheme } from '@/ui/screen';
import type { ProductListProps } from './types';

const { cart, scan, scanAndCart, search, searchAndCart } = HeaderElementPresetCombo;

const searchBarStyle = { showSearchAndScanBar: true, showScannerSearchBarHeaderTitle: true };
const noSearchBarStyle = { showSearchAndScanBar: false, showScannerSearchBarHeaderTitle: false };

type HeaderStyleProps = Pick<ProductListProps, 'query' | 'isSearchMode' | 'isScanMode'>;

/**
 * The header leaves out the buttons for the bag and the search if the tab bar or the search bar offers them. The
 * sequence of the spreads matters, because later ones override earlier ones.
 */
export function getHeaderStyle({ query, isSearchMode, isScanMode }: HeaderStyleProps): ScreenStyle {
  const isCategory = Boolean(query?.categoryId);
  const hasBagTab = bottomBagEnabled();
  return {
    ...(isCategory && { theme: ScreenTheme.light, rightHeaderElements: isMerak ? search : searchAndCart }),
    ...(isCategory && hasBagTab && { ...noSearchBarStyle, rightHeaderElements: search }),
    ...(appScanToLearn() && {
      ...(isSearchMode ? noSearchBarStyle : searchBarStyle),
      rightHeaderElements: isScanMode ? scanAndCart : cart,
    }),
    ...(!isCategory && hasBagTab && { ...noSearchBarStyle, rightHeaderElements: isScanMode ? scan : [] }),
  };
}
