import { useEffect, useEffectEvent, useState } from 'react';
import { removeCountryCode } from '@/commerce/stores/labels';
import { sendEvent as track } from '@/core/analytics/send';
import { ignore } from '@/core/ignore';
import {
  type NavTransitionType,
  navDismissAll,
  navDismissOrPop,
  navPush,
  navShowModal,
  rememberScreen,
} from '@/core/navigation';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { FlatList, StyleSheet, Text, View } from '@/platform/ui';
import type { FoundStore } from '@/records/store';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Checkbox, CheckboxPreset, CTAButton, CTAButtonPreset, EmptyNotice, FailureNotice } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';
import { trackSearchResults, trackStoreSelection } from '../analytics';
import { getStockQuantity } from '../model/stock';
import { isStockSearch, type StoreSearch } from '../search/findStores';
import { SearchedPlace } from './SearchedPlace';
import { SelectStoreItem } from './SelectStoreItem';
import { SelectStoreSkeleton } from './SelectStoreSkeleton';
import { useStoreSearch } from './useStoreSearch';

const testIds = automation.id.SelectYourStore;
const { SelectStoreList, SelectYourStore } = trKeys;

type Props = StoreSearch & {
  componentId: string;
  navTransitionType?: NavTransitionType;
  /**
   * Called with the selected store. After it has resolved, the app returns to where the selection began. If it resolves
   * to a function, the app then calls this function. If the shopper has opened another screen in the meantime, the app
   * does neither.
   */
  onSelectStore?: (store: FoundStore) => Promise<(() => unknown) | undefined>;
  /** True if the selection began in a modal, which must stay open. */
  dismissModal?: boolean;
  isExchangeReturns?: boolean;
  found?: FoundStore[];
};

/** Lists the stores near a place. The shopper can select one or, if `isExchangeReturns` is true, only look for one. */
export function SelectStoreListContainer({ componentId, navTransitionType, ...props }: Props) {
  const { address, variantOption, onSelectStore, dismissModal, isExchangeReturns: findAStore } = props;
  const tr = useTr();
  const screen = { componentId, navTransitionType };
  const preferredId = useAppSelector(({ shopTheStore }) => shopTheStore?.data.preferredStore?.storeId);
  const { stores, error, isPending, radius, load, retry } = useStoreSearch(props, props.found);
  const [onlyInStock, setOnlyInStock] = useState(true);
  const [selectedId, setSelectedId] = useState(preferredId ?? '');
  const [isSelecting, setIsSelecting] = useState(false);

  const showQuantity = isStockSearch(props);
  const inStock = showQuantity ? stores?.filter((store) => getStockQuantity(store)) : stores;
  const visibleStores = onlyInStock ? inStock : stores;
  const selectedStore = visibleStores?.find(({ storeId }) => storeId === selectedId);

  const trackResults = useEffectEvent(() => {
    if (stores && inStock) trackSearchResults(address, radius, stores, inStock);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: sends one event for each search
  useEffect(() => trackResults(), [stores]);

  async function closeAndContinue(goOn?: () => unknown) {
    await (dismissModal ? navDismissOrPop(screen) : navDismissAll()).catch(ignore);
    goOn?.();
  }

  async function selectStore(store: FoundStore, onPage: boolean) {
    const isWaiting = rememberScreen();
    setIsSelecting(true);
    trackStoreSelection(store, props.radius, onPage);
    await Promise.resolve(onSelectStore?.({ ...store })).then(
      (goOn) => (isWaiting() ? closeAndContinue(goOn) : setIsSelecting(false)),
      (error: unknown) => {
        setIsSelecting(false);
        showErrorPopup(error);
      },
    );
  }

  const place = removeCountryCode(address).trim();
  const changePlace = async () => {
    await navDismissOrPop(screen).catch(ignore);
    // The search screen that opened this list is still open below it, so the shopper is back there now.
    if (props.found && !dismissModal) return;
    const passProps = {
      variantOption,
      address: place,
      radius,
      latitude: String(props.latitude || ''),
      longitude: String(props.longitude || ''),
      onSelectStore,
      isExchangeReturns: findAStore,
      dismissModal,
    };
    await navShowModal({ name: 'SelectStoreScreen', passProps }).catch(ignore);
  };

  const showDetails = (store: FoundStore) => {
    const onSelect = (picked: FoundStore) => selectStore(picked, true);
    const passProps = { storeRef: store, onSelectStore: onSelect, fromSelectStoreScreen: true, findAStore };
    navPush(componentId, { name: 'StoreDetailsScreen', passProps }).catch(ignore);
  };

  const toggleStock = () => {
    track('BOPIS Search Store Toggle', { toggle_state: onlyInStock ? 'all stores' : 'in stock' });
    setOnlyInStock(!onlyInStock);
  };

  const confirm = tr.string(preferredId ? SelectStoreList.CHANGE_TO_THIS_STORE : SelectStoreList.SELECT_STORE);
  return (
    <View style={styles.page}>
      <SearchedPlace
        place={place}
        radius={radius}
        onChangePlace={changePlace}
        onChangeRadius={(distance) => void load(distance)}
      />
      {showQuantity && stores && (
        <View style={styles.stock}>
          <Text style={typography.header4}>
            <Text testID={testIds.StoreResults}>{tr.string(SelectStoreList.STORE_RESULTS)}</Text>
            <Text testID={testIds.StoreResultCount}>{` (${stores.length})`}</Text>
          </Text>
          <Checkbox
            preset={CheckboxPreset.square}
            label={tr.string(SelectStoreList.IN_STOCK_STORE, { count: `(${inStock?.length ?? 0})` })}
            isSelected={onlyInStock}
            textStyle={{ color: onlyInStock ? palette.darkGreen : palette.grey }}
            automationId={testIds.StoreResultCheckBox}
            onDebouncedSelect={toggleStock}
          />
        </View>
      )}
      {error ? (
        <FailureNotice error={error} onRetry={retry} />
      ) : (
        <>
          {!stores && <SelectStoreSkeleton />}
          {visibleStores && (
            <FlatList<FoundStore>
              data={visibleStores}
              role={findAStore ? undefined : 'radiogroup'}
              keyExtractor={({ storeId, storeName }) => `${storeId} - ${storeName}`}
              style={[styles.list, isPending && styles.waiting]}
              ItemSeparatorComponent={Gap}
              ListFooterComponent={visibleStores.length > 0 ? Gap : undefined}
              ListEmptyComponent={<EmptyNotice text={tr.string(SelectYourStore.NO_STORE_FOUND, { radius })} />}
              renderItem={({ item, index }) => (
                <SelectStoreItem
                  item={item}
                  index={index}
                  isChosen={item.storeId === selectedId}
                  radioPress={() => setSelectedId(item.storeId)}
                  arrowPress={() => showDetails(item)}
                  showQuantity={showQuantity}
                  findAStore={findAStore}
                />
              )}
            />
          )}
        </>
      )}
      {!findAStore && (
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={confirm}
          automationId={testIds.ChangeToThisStoreButton}
          disabled={!selectedStore || selectedStore.storeId === preferredId || isPending || isSelecting}
          loading={isSelecting}
          style={styles.confirm}
          onDebouncedPress={() => selectedStore && selectStore(selectedStore, false)}
        />
      )}
    </View>
  );
}

const Gap = () => <View style={styles.gap} />;

const styles = StyleSheet.create({
  page: { flex: 1 },
  stock: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 24,
    paddingVertical: 4,
  },
  list: { flex: 1 },
  waiting: { opacity: 0.5 },
  gap: { height: 4, backgroundColor: palette.lightGrey },
  confirm: { marginHorizontal: 24, marginVertical: 16 },
});
