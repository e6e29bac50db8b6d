import { useEffect, useEffectEvent, useState } from 'react';
import { sendEvent as track } from '@/core/analytics/send';
import { ignore } from '@/core/ignore';
import { type NavTransitionType, navDismissOrPop } from '@/core/navigation';
import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, View } from '@/platform/ui';
import type { FoundStore, StoreStock } from '@/records/store';
import { ApiRequestStatus, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, FailureNotice, Ruler, useRowButtonStyle } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';
import { trackStoreDetails } from '../analytics';
import { BasicStoreDetails } from './BasicStoreDetails';
import { StoreDetailRowsWithCTA } from './StoreDetailRowsWithCTA';
import { StoreDetailsSkeleton } from './StoreDetailsSkeleton';
import { StoreOperationalHours } from './StoreOperationalHours';
import { type StoreRef, useStoreDetails } from './useStoreDetails';

const testIds = automation.id.StoreDetails;
const texts = trKeys.StoreDetails;

type Props = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  storeRef?: StoreRef;
  /** Returns the distance from the phone in kilometres. Used if the record of the store contains no distance. */
  storeDistanceFallback?: () => number;
  storeStockDataFallback?: () => FoundStockData;
  /**
   * The pickup store of the bag or of an order. If there is one, the store on this page is not marked as recommended.
   */
  cartStore?: { storeId?: string };
  fromSelectStoreScreen?: boolean;
  /** True if the shopper only wants to find a store, for example to return something, and cannot select it. */
  findAStore?: boolean;
  onSelectStore?: (store: Partial<FoundStore>) => unknown;
  onChangeStore?: () => unknown;
  changeButtonTitle?: string;
  onRemoveStore?: () => Promise<unknown>;
  onSaveStore?: () => Promise<unknown>;
  /** True if this screen closes when the shopper looks for another store. */
  dismissModal?: boolean;
};

type FoundStockData = Pick<StoreStock, 'productCode'> & { stockData: { quantity: number } };

/** The page of a store. Each of its buttons is shown only if its callback is given. */
export function StoreDetailsContainer({ componentId, navTransitionType, ...props }: Props) {
  const { findAStore = false, onSelectStore, onChangeStore, onRemoveStore, onSaveStore } = props;
  const tr = useTr();
  const sideBySide = useRowButtonStyle();
  const screen = { componentId, navTransitionType };
  const { store, isPending, error, retry } = useStoreDetails(props.storeRef);
  const preferredId = useAppSelector(({ shopTheStore }) => shopTheStore?.data.preferredStore?.storeId);
  const isRemoving = useAppSelector(
    ({ shopTheStore }) => shopTheStore?.requests.deletePreferredStore.status === ApiRequestStatus.Pending,
  );
  const [isSaving, setIsSaving] = useState(false);
  const name = store?.storeName ?? '';

  const trackOpening = useEffectEvent(() => {
    if (!name) return;
    trackStoreDetails({ store: name });
    track('Preferred Store', { store: name, type: preferredId ? 'saved' : 'recommended' });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: sends the events when the name of the store is known
  useEffect(() => trackOpening(), [name]);

  const remove = () => {
    track('Instore Click', { store: name, click_type: 'remove store' });
    onRemoveStore?.().catch(ignore);
  };
  const change = () => {
    track('Instore Click', { store: name, click_type: 'change' });
    onChangeStore?.();
    if (props.dismissModal) navDismissOrPop(screen).catch(ignore);
  };
  const save = async () => {
    track('Preferred Store', { store: name, type: 'saved' });
    setIsSaving(true);
    await Promise.resolve(onSaveStore?.()).then(() => navDismissOrPop(screen).catch(ignore), showErrorPopup);
    setIsSaving(false);
  };
  const select = () =>
    navDismissOrPop(screen).then(
      () => store && onSelectStore?.(store),
      () => {},
    );

  const disabled = !store;
  return (
    <View style={styles.page}>
      <ScrollView style={styles.page} contentContainerStyle={styles.content}>
        {isPending && <StoreDetailsSkeleton />}
        {error && <FailureNotice error={error} onRetry={retry} />}
        {store && (
          <>
            <BasicStoreDetails
              store={store}
              measuredDistance={store.distance ? undefined : props.storeDistanceFallback?.()}
              stockData={store.stockData ?? props.storeStockDataFallback?.()}
              isRecommended={!props.cartStore?.storeId && !preferredId && !props.fromSelectStoreScreen}
            />
            <Ruler />
            <StoreDetailRowsWithCTA store={store} />
            <Ruler />
            <StoreOperationalHours store={store} />
          </>
        )}
      </ScrollView>
      <View style={styles.buttons}>
        {onRemoveStore && (
          <CTAButton
            preset={CTAButtonPreset.secondary}
            title={tr.string(texts.REMOVE_STORE)}
            automationId={testIds.RemoveButton}
            disabled={disabled}
            loading={isRemoving}
            style={sideBySide}
            onDebouncedPress={remove}
          />
        )}
        {onChangeStore && !findAStore && (
          <CTAButton
            preset={onRemoveStore ? CTAButtonPreset.primary : CTAButtonPreset.secondary}
            title={props.changeButtonTitle ?? tr.string(texts.CHANGE_STORE)}
            automationId={testIds.ChangeButton}
            disabled={disabled}
            style={sideBySide}
            onDebouncedPress={change}
          />
        )}
        {onSaveStore && (
          <CTAButton
            preset={CTAButtonPreset.primary}
            title={tr.string(texts.SAVE_STORE)}
            automationId={testIds.SaveButton}
            disabled={disabled}
            loading={isSaving}
            style={sideBySide}
            onDebouncedPress={save}
          />
        )}
        {onSelectStore && store?.isBopis && !findAStore && (
          <CTAButton
            preset={CTAButtonPreset.primary}
            title={tr.string(texts.SECLECT_STORE)}
            automationId={testIds.SelectButton}
            disabled={store.storeId === preferredId}
            style={sideBySide}
            onDebouncedPress={select}
          />
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: palette.white },
  content: { padding: 24, gap: 24 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 16, paddingHorizontal: 24, paddingVertical: 16 },
});
