import { useEffect, useEffectEvent, useState } from 'react';
import { filterImages } from '@/commerce/images';
import { getSellableInventory } from '@/commerce/inventory';
import { isSizeAvailable } from '@/commerce/variantStock';
import {
  trackAddToBagCloseButton,
  trackAddToBagPLPImpression,
  trackLengthClicked,
  trackPLPAddToBag,
  trackSingleSizeClicked,
  trackSwatchClickPLPFavorite,
  trackWidthClicked,
} from '@/core/analytics/favorites';
import type { VellsException } from '@/core/errors';
import { inventoryAccuracyApiEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { useSingleFlight } from '@/core/waiting';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import type { ChannelInventory } from '@/records/product';
import { actionCreators, chainActionCreators, InventoryLocations, useAppDispatch } from '@/store';
import { automation } from '@/ui/automation';
import { CloseButton, EmptyNotice, FailureNotice, isNotFoundError, Spinner } from '@/ui/controls';
import { type Dismiss, showErrorPopup } from '@/ui/popups';
import { ButtonType, ProductDisplayCheckoutButton, ProductSizeSelector, ProductSwatches } from '@/ui/products';
import { useStillHere } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { trackSizeTile } from '../analytics';
import { getPageEdition } from '../editions';
import { getCallToAction, getDisabledReason } from '../model/offer';
import { applyAdvanceOrderRule, getSizes, isComingSoon, type PageProduct } from '../model/product';
import { type AddToBagResult, addToBag } from '../page/addToBag';
import { useOffer } from '../page/useOffer';

type Props = {
  /** The id of the screen below the sheet. The sheet stores the product in the Redux state under this id. */
  componentId: string;
  productId: string;
  /** The stock of the product, if the caller already knows it. */
  inventory?: ChannelInventory;
  dismiss: Dismiss<true>;
};

const inventoryKey = InventoryLocations.FAVORITES_BOTTOM_SHEET;
const texts = trKeys.ProductDisplay;

/** Adds one unit of a favourite to the bag, without leaving the list of favourites. */
export function AddToBagBottomSheet({ componentId, productId, inventory, dismiss }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [loaded, setLoaded] = useState<{ product: PageProduct; stock?: ChannelInventory }>();
  const [isLoading, setIsLoading] = useState(true);
  const [failure, setFailure] = useState<VellsException>();
  const isStillHere = useStillHere();
  const close = () => dismiss({ completed: true, value: true });

  async function load(code: string) {
    setIsLoading(true);
    setFailure(undefined);
    const { productHash, inventory: stocks } = chainActionCreators();
    const asksService = inventoryAccuracyApiEnabled() && code !== productId;
    const fetchStock = asksService ? stocks.fetchInventory(dispatch, inventoryKey, code).catch(ignore) : undefined;
    const [product, stock] = await Promise.all([productHash.fetchProduct(dispatch, componentId, code), fetchStock]);
    setLoaded({
      product: applyAdvanceOrderRule(product, getPageEdition().acceptsAdvanceOrders),
      stock: stock || inventory,
    });
    setIsLoading(false);
    return product;
  }

  const loadFavourite = () => load(productId).then(trackAddToBagPLPImpression).catch(setFailure);
  const loadOnMount = useEffectEvent(loadFavourite);
  useEffect(() => {
    actionCreators.productHash.initItem(dispatch, componentId);
    actionCreators.inventory.initItem(dispatch, inventoryKey);
    loadOnMount();
    return () => {
      actionCreators.productHash.removeItem(dispatch, componentId);
      actionCreators.inventory.removeItem(dispatch, inventoryKey);
    };
  }, [dispatch, componentId]);

  const changeColour = (code: string) => {
    const before = loaded?.product.code ?? '';
    if (code === before) return;
    load(code).then(
      (product) => trackSwatchClickPLPFavorite(product, before).catch(ignore),
      (error: unknown) => {
        setIsLoading(false);
        if (isStillHere()) showErrorPopup(error);
      },
    );
  };

  const renderFailure = (error: VellsException) =>
    isNotFoundError(error) ? (
      <EmptyNotice title={tr.string(texts.PRODUCT_GONE)} text={tr.string(texts.PRODUCT_GONE_TEXT)} />
    ) : (
      <FailureNotice error={error} onRetry={loadFavourite} />
    );

  return (
    <View style={styles.panel}>
      <View style={styles.header}>
        <CloseButton
          automationId={automation.id.NavigationBar.CloseButton}
          onDebouncedPress={() => {
            close();
            trackAddToBagCloseButton(loaded?.product).catch(ignore);
          }}
        />
      </View>
      {!loaded && (failure ? renderFailure(failure) : <Spinner />)}
      {loaded && <ProductAddToBag {...loaded} isLoading={isLoading} onProductChange={changeColour} onClose={close} />}
    </View>
  );
}

type ViewProps = {
  product: PageProduct;
  stock?: ChannelInventory;
  isLoading: boolean;
  onProductChange: (code: string) => void;
  onClose: () => void;
};

function ProductAddToBag({ product, stock, isLoading, onProductChange, onClose }: ViewProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const singleFlight = useSingleFlight();
  const [isAdding, setIsAdding] = useState(false);
  const [remark, setRemark] = useState('');
  const item = stock?.inventoryItems.find(({ itemId }) => itemId === product.code);
  const inventory = item && getSellableInventory(product.variantOptions, item.channels);
  const { limitPer } = getPageEdition();
  const sizeHints = { productId: product.code };
  // A shopper who looks at another colour still wants the same size.
  const { offer, choose } = useOffer(product, { limitPer, keepsSize: true, sizeHints, inventory });
  const { variant } = offer;
  const { action, disabled } = getCallToAction(offer);
  const isStillHere = useStillHere();

  /** Shows why nothing was added: on the sheet, or in a toast if the shopper has closed the sheet in the meantime. */
  const showRefusal = (text = '') => (isStillHere() ? setRemark(text) : ToastNotification(text, 'negative'));

  function handleResult({ outcome }: AddToBagResult) {
    if (outcome === 'limit') return showRefusal(tr.string(texts.MAX_ORDER_QUANTITY_ERROR));
    if (outcome === 'eGiftCardInBag') return showRefusal(tr.string(trKeys.Error.E_GIFT_CARD_IN_BAG));
    trackPLPAddToBag(product, variant?.code ?? '').catch(ignore);
    onClose();
    ToastNotification(tr.string(trKeys.Favorites.ITEM_ADDED_TO_BAG));
    return true;
  }

  const add = () =>
    singleFlight(async () => {
      setIsAdding(true);
      const isAdded = await addToBag(dispatch, offer).then(handleResult, (error) => {
        onClose();
        void showErrorPopup(error);
        return true;
      });
      // After a success or an error, the sheet is closing. The button stays busy, because another press would add a
      // second unit.
      if (!isAdded) setIsAdding(false);
    });

  function showDisabledReason() {
    const isLeft = getSizes(product).some((size) => isSizeAvailable(size, { inventory }));
    const none = isComingSoon(product) ? texts.COMING_SOON : texts.SOLD_OUT;
    setRemark(getDisabledReason(offer, tr) ?? tr.string(isLeft ? trKeys.ShippingOptions.SELECT_SIZE_IN_STOCK : none));
  }

  const [picture] = filterImages(product.galleryImageList?.galleryImage);
  return (
    <View testID="AddToBagProduct">
      <View style={styles.product}>
        <Image
          source={{ uri: picture?.url }}
          aria-label={picture?.altText}
          style={styles.picture}
          testID={automation.id.FavoritesScreen.ProductImage}
        />
        <View style={styles.name}>
          <Text numberOfLines={2} style={styles.title} testID={automation.id.FavoritesScreen.Product}>
            {product.name?.toUpperCase()}
          </Text>
          <ProductSwatches
            swatches={product.swatches ?? []}
            inStock
            loading={isLoading}
            handleClick={onProductChange}
          />
        </View>
      </View>
      <View style={styles.sizes}>
        <ProductSizeSelector
          product={product}
          options={getSizes(product)}
          currentOption={variant}
          inventory={inventory}
          fulfilmentType="ship"
          outOfStockUnselectable
          onChange={(newSize, tapped) => {
            const events = [
              trackWidthClicked(tapped.waist),
              trackLengthClicked(tapped.length),
              trackSingleSizeClicked(tapped.size),
            ];
            Promise.all(events).catch(ignore);
            // Analytics expects two events for a tapped size: this one and that of `trackSingleSizeClicked`.
            if (tapped.size) trackSizeTile(product, tapped);
            choose(newSize);
            setRemark('');
          }}
        />
        <Text role="alert" style={styles.remark}>
          {remark}
        </Text>
        <ProductDisplayCheckoutButton
          buttonType={ButtonType.DEFAULT}
          disabled={disabled || action !== 'add'}
          loading={isLoading || isAdding}
          addToCart={add}
          addToCartDisabled={showDisabledReason}
          product={product}
          style={styles.button}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { width: '100%', minHeight: '25%', backgroundColor: palette.white },
  header: {
    height: 75,
    paddingHorizontal: 16,
    alignItems: 'flex-end',
    justifyContent: 'center',
    borderBottomWidth: 1.5,
    borderBottomColor: palette.rulerGrey,
  },
  product: { flexDirection: 'row', gap: 16, marginTop: 12, marginHorizontal: 24 },
  picture: { width: 100, height: 100, backgroundColor: palette.skeletonGrey },
  name: { flex: 1, gap: 8 },
  title: { ...typography.header4, fontSize: 15, lineHeight: 22 },
  sizes: { marginHorizontal: 24 },
  remark: { ...typography.meta, minHeight: 45, paddingTop: 12, color: palette.red },
  button: { minHeight: 58, marginBottom: 20 },
});
