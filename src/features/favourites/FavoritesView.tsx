import { useState } from 'react';
import { trackFavoritesButtonClicks } from '@/core/analytics/favorites';
import type { VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { navDismissAll, navDismissAndPopAll } from '@/core/navigation';
import { runtime } from '@/core/runtime';
import { isMerak } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { Text, View } from '@/platform/ui';
import { ApiRequestStatus, chainActionCreators, requestResult, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, FailureNotice, Loadable, Touchable } from '@/ui/controls';
import { TwoColumnsGrid } from '@/ui/products';
import { useScreenEvents } from '@/ui/screen';
import { getFavourites } from './model/favourites';
import { CartListSkeleton } from './parts/CartListSkeleton';
import { type AddToBagRefusal, FavoriteTile } from './parts/FavoriteTile';
import { FavoritesStyles as styles } from './styles';
import { useStockRequests } from './useStockRequests';

type Props = {
  componentId: string;
  /** Shows only the first favourites in one row, with a link to all of them. */
  maxEntries?: number;
};

const testIds = automation.id.FavoritesScreen;
const texts = trKeys.Favorites;

function useFavouriteCodes() {
  const favourites = useAppSelector(({ favorites }) => getFavourites(favorites.data));
  return favourites.flatMap(({ product }) => product?.code || []);
}

export const FavoritesView = ({ componentId, maxEntries }: Props) =>
  maxEntries === undefined ? (
    <Favourites componentId={componentId} />
  ) : (
    <FirstFavourites componentId={componentId} maxEntries={maxEntries} />
  );

function Favourites({ componentId }: { componentId: string }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const codes = useFavouriteCodes();
  const reading = useAppSelector((state) =>
    requestResult(state, 'favorites', isMerak ? 'fetchWishlist' : 'fetchFavorites'),
  );
  const isKnown = useAppSelector(({ favorites: { data } }) => Boolean(data.entries ?? data.data));
  const [refusal, setRefusal] = useState<AddToBagRefusal>();
  useStockRequests(componentId, codes);

  const load = () =>
    chainActionCreators()
      .favorites.fetchFavorites(dispatch)
      .catch(() => {});
  // The app loads the favourites when it starts, when the shopper returns to it, and after each change. This screen
  // only loads them if the last of these requests has failed.
  useScreenEvents(componentId, {
    didAppear() {
      const isRead = reading?.status === ApiRequestStatus.Success || reading?.status === ApiRequestStatus.Pending;
      if (!isRead) void load();
    },
  });

  const isOutdated = reading?.status === ApiRequestStatus.Error;
  return (
    // The message that nothing is saved yet only appears after the favourites have loaded, and stays visible during a
    // reload.
    <Loadable
      request={reading}
      hasContent={codes.length > 0 || (isKnown && !isOutdated)}
      loading={<CartListSkeleton />}
      onRetry={load}
    >
      <View style={styles.screenContainer}>
        <TwoColumnsGrid
          data={codes}
          keyExtractor={(code) => code}
          renderItem={(code) => (
            <FavoriteTile
              code={code}
              index={codes.indexOf(code)}
              componentId={componentId}
              refusal={refusal}
              onRefusal={setRefusal}
            />
          )}
          renderHeader={
            <>
              {isOutdated && <FailureNotice error={reading.error as VellsException} onRetry={load} />}
              <Text style={styles.items} testID={testIds.FavoriteItemCounter}>
                {tr.string(tr.isOne(codes.length) ? trKeys.Order.ITEM : texts.ITEMS, { quantity: codes.length })}
              </Text>
            </>
          }
          renderEmpty={<NoFavourites />}
          listViewProps={{
            initialNumToRender: 3,
            maxToRenderPerBatch: 4,
            windowSize: 7,
            contentContainerStyle: codes.length === 0 && styles.stretched,
          }}
        />
      </View>
    </Loadable>
  );
}

function NoFavourites() {
  const tr = useTr();
  const shop = async () => {
    void trackFavoritesButtonClicks('Favorites CTA Click', 'Shop Now');
    await navDismissAndPopAll('HomeScreen');
    runtime.setActiveTab('COMMERCE', 'HomeScreen');
  };
  return (
    <View style={styles.primaryContentNoFavorites}>
      <View style={styles.headerContainer} testID={testIds.EmptyFavoritesScreenMessage}>
        <Text role="heading" style={styles.header3} testID={testIds.NothingSavedYetText}>
          {tr.string(texts.NOTHING_SAVED_YET)}
        </Text>
        <Text style={styles.paragraph} testID={testIds.ItemSavedText}>
          {tr.string(texts.ITEMS_ADDED_WILL_BE_SAVED_HERE)}
        </Text>
      </View>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={tr.string(texts.SHOP_NOW)}
        automationId={testIds.FavoriteScreenShopNowButton}
        style={styles.button}
        onDebouncedPress={shop}
      />
    </View>
  );
}

function FirstFavourites({ componentId, maxEntries }: Required<Props>) {
  const tr = useTr();
  const all = useFavouriteCodes();
  const codes = all.slice(0, maxEntries);
  const [refusal, setRefusal] = useState<AddToBagRefusal>();
  // Requests the stock of all favourites, and not only of the visible ones, because the full list uses the same data.
  useStockRequests(componentId, all);
  if (codes.length === 0) return null;
  /** Opens the tab with all favourites. Closes the bag first, because it may cover the tabs. */
  const seeAll = async () => {
    await navDismissAll().catch(ignore);
    runtime.setActiveTab('FAVORITES', 'FavoritesScreen');
  };
  return (
    <View style={styles.limitedView}>
      <View style={styles.limitedViewHeader}>
        <Text role="heading" style={styles.limitedViewTitle} testID={automation.id.Cart.YourFavoritesText}>
          {tr.string(texts.YOUR_FAVORITES)}
        </Text>
        <Touchable role="link" hitSlop={12} testID={automation.id.Cart.SeeAllLink} onPress={seeAll}>
          <Text style={styles.limitedViewLink}>{tr.string(trKeys.BENEFITS.SEE_ALL)}</Text>
        </Touchable>
      </View>
      <View style={styles.limitedViewItems}>
        {codes.map((code, index) => (
          <View key={code} style={styles.limitedViewItem}>
            <FavoriteTile {...{ code, index, componentId, refusal }} onRefusal={setRefusal} />
          </View>
        ))}
        {/* Keeps a single tile at half the width. A wider tile would crop its picture. */}
        {codes.length === 1 && <View style={styles.limitedViewItem} />}
      </View>
    </View>
  );
}
