import { searchInteraction } from '@/core/analytics/search';
import { navPush, navShowModal } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { tr, trKeys, useTr } from '@/i18n';
import type { Props as PassProps } from '@/platform/navigation';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Icon, Touchable } from '@/ui/controls';

const testIds = automation.id.Search;

export function openSearch(componentId: string, passProps?: PassProps): void {
  void searchInteraction();
  const headerTitle = tr.string(trKeys.Search.SEARCH);
  navPush(componentId, { name: 'ProductListScreen', passProps: { headerTitle, ...passProps } }).catch(() => {});
}

export const openScanner = () => void navShowModal({ name: 'ScanToLearnScreen' }).catch(() => {});

type Props = {
  componentId: string;
  showScanAndSearch?: boolean;
  /** The shopper is in a store, so the search opens in scan mode. */
  isStoreModeActive?: boolean;
  onScanIconClick?: () => void;
};

/** A button that looks like a text field and opens the search screen. */
export function SearchBar({ componentId, showScanAndSearch, isStoreModeActive = false, onScanIconClick }: Props) {
  const tr = useTr();
  const placeholder = tr.string(trKeys.Search.SEARCH_INPUT_PLACEHOLDER);
  const search = () => openSearch(componentId, { isSearchMode: true, isScanMode: isStoreModeActive });
  const content = (
    <>
      <Icon inline SvgIcon={SvgRes.SearchDark} accessible={false} automationId={testIds.SearchButton} />
      <Text numberOfLines={1} style={SearchBarStyles.placeholder} testID={testIds.SearchPlaceholder}>
        {placeholder}
      </Text>
    </>
  );
  if (!showScanAndSearch)
    return (
      <View style={SearchBarStyles.plain}>
        <Touchable
          role="button"
          aria-label={tr.string(trKeys.ImageAltText.SEARCH_BUTTON)}
          testID={testIds.SearchButton}
          style={SearchBarStyles.underlined}
          onPress={search}
        >
          {content}
        </Touchable>
      </View>
    );
  return (
    <View style={SearchBarStyles.row}>
      <View style={SearchBarStyles.rounded} testID={testIds.SearchContainer}>
        <Touchable
          role="link"
          aria-label={placeholder}
          testID={testIds.SearchPlaceholder}
          style={SearchBarStyles.box}
          onPress={search}
        >
          {content}
        </Touchable>
        {isStoreModeActive && (
          <Touchable
            role="button"
            aria-label={tr.string(trKeys.ScanToLearn.SCAN_TO_LEARN_POP_UP_CTA)}
            hitSlop={10}
            testID={testIds.ScanerIconButton}
            style={SearchBarStyles.scanner}
            onPress={() => {
              onScanIconClick?.();
              openScanner();
            }}
          >
            <SvgRes.Scanner aria-hidden testID={testIds.SearchScanner} />
          </Touchable>
        )}
      </View>
    </View>
  );
}

export const SearchBarStyles = StyleSheet.create({
  plain: { paddingHorizontal: 24, marginTop: 10 },
  underlined: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderBottomColor: palette.grey,
  },
  row: { width: '100%', height: '100%', flexDirection: 'row', alignItems: 'center' },
  rounded: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1,
    borderColor: palette.black,
    borderRadius: 25,
    backgroundColor: palette.white,
  },
  box: { flex: 1, flexDirection: 'row', alignItems: 'center', paddingVertical: 10, paddingHorizontal: 15 },
  placeholder: { ...typography.paragraph, flexShrink: 1, marginLeft: 10, color: palette.grey },
  scanner: { width: 22, height: 24, marginRight: 15 },
});
