import { useEffect, useEffectEvent, useState } from 'react';
import { ELECTRONIC_GIFTCARD_TYPE, isBopisCartItem } from '@/commerce/entries';
import { type Fulfilment, RADIO_KEY } from '@/commerce/variantStock';
import { getShopperMessage, isGenericMessage, type VellsException } from '@/core/errors';
import { cartAbandonmentEnabled, mySizeEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { useSingleFlight } from '@/core/waiting';
import { trKeys, useTr } from '@/i18n';
import type { ProductTile, VariantOption } from '@/records/product';
import { actionCreators, BagLimitError, chainActionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { showErrorPopup, showQtySelectPopup } from '@/ui/popups';
import { useScreenEvents, useVisits } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { sendAnalyticsAddTobag } from '../analytics';
import { getCallToAction, getDisabledReason, getMaxQuantity } from '../model/offer';
import type { PageProduct } from '../model/product';
import type { EditionRules } from '../rules';
import type { PageProps } from '../types';
import { type AddToBagResult, addToBag } from './addToBag';
import type { SectionScroller } from './sectionScroller';
import { useBackInStockNotification } from './useBackInStockNotification';
import { useOffer } from './useOffer';
import { useProduct } from './useProduct';
import { useReviews } from './useReviews';
import { useStock } from './useStock';
import { useStoreSearch } from './useStoreSearch';

const { Bag, Error: errors, ProductDisplay } = trKeys;

/** Converts a product from a product list, so that the page can show it while the full product is loading. */
const toPageProduct = ({
  galleryImageList,
  galleryList,
  images,
  variantOptions,
  ...tile
}: ProductTile): PageProduct => ({
  ...tile,
  galleryImageList: {
    galleryImage:
      (galleryImageList ?? galleryList)?.galleryImage?.map((image) => ({
        ...image,
        format: 'Regular_Mobile' as const,
      })) ?? [],
  },
});

/**
 * Preselects pickup if the last item in the bag is for pickup, unless the shopper has filtered a product list by a
 * store that had none of the listed products.
 */
function getInitialFulfilment({ canPickUp }: EditionRules, fallback: Fulfilment = RADIO_KEY.SHIP): Fulfilment {
  const { cart, category } = getState();
  const last = cart.data.entries?.at(-1);
  if (!canPickUp()) return RADIO_KEY.SHIP;
  return last && isBopisCartItem(last) && !category?.selectedOutOfStockStoreSelected ? RADIO_KEY.BOPIS : fallback;
}

/**
 * A message on the page. It is hidden while the page shows another colour than `colour`. Without `place`, it appears
 * below the sizes.
 */
type PageMessage = { colour?: string; text?: string; place?: 'footer' | 'shipping'; isSizeWanted?: boolean };

/**
 * The state and the actions of the product page. The colour, size and quantity that the page shows are always those
 * that it adds to the bag.
 */
export function useProductPage(props: PageProps, edition: EditionRules, { show, scroller }: SectionScroller) {
  const { componentId, productId } = props;
  const tr = useTr();
  const dispatch = useAppDispatch();
  const presence = useVisits(componentId);
  const { visits, visit, isInView } = presence;
  const { product, tile, shownId, refresh, ...loading } = useProduct(props, edition, presence);
  const stock = useStock(props, edition, visits, product);
  const { store } = stock;

  const [wantedQuantity, setQuantity] = useState(1);
  const [fulfilment, setFulfilment] = useState(() => getInitialFulfilment(edition, props.selectedShippingOption));
  const [remark, setRemark] = useState<PageMessage>({});
  const singleFlight = useSingleFlight();
  const [isAdding, setIsAdding] = useState(false);
  useScreenEvents(componentId, { didAppear: () => setRemark({}) });

  const shownProduct: PageProduct = product ?? (tile ? toPageProduct(tile) : { code: productId });
  const savedSizes = useAppSelector(({ user }) => user.data.savedSizes);
  const hasMySize = useAppSelector(mySizeEnabled);
  const { offer: baseOffer, choose: setSelectedSize } = useOffer(shownProduct, {
    ...edition,
    ...stock,
    sizeHints: {
      productId: shownId,
      favouriteSize: props.baseOptions?.[0]?.selected?.displaySizeDescription,
      savedSizes: hasMySize ? savedSizes : undefined,
    },
    quantity: wantedQuantity,
    fulfilment,
    hasStore: store !== undefined,
  });
  const { variant, quantity, shipStock } = baseOffer;
  const notice = useBackInStockNotification(componentId, shownProduct, variant, quantity > (shipStock ?? quantity));
  const offer = { ...baseOffer, isNotified: notice.isNotified };
  const cta = getCallToAction(offer);
  const currentRemark = remark.colour === shownProduct.code ? remark : {};

  const showRemark = (text?: string, place?: PageMessage['place']) =>
    setRemark({ colour: shownProduct.code, text, place });

  /** True if the shopper still sees this colour on the page, and no other colour is loading. */
  function isProductVisible() {
    const entry = getState().productHash[componentId];
    return isInView() && entry?.data.code === shownProduct.code && !entry.hasPendingRequest;
  }

  /**
   * Shows why a product was not added to the bag. If the shopper no longer sees the product, the reason appears in a
   * toast. Otherwise they would believe that the product is in the bag.
   */
  function showRefusal(text?: string, place?: PageMessage['place']) {
    if (!isProductVisible()) return ToastNotification(text, 'negative');
    showRemark(text, place);
    if (place === 'footer') scroller.current?.scrollToEnd({ animated: true });
    else show(place ?? 'sizes');
  }

  function askForSize(text?: string, place: 'sizes' | 'shipping' = 'sizes') {
    // Does not ask until the product has loaded, because the sizes are unknown and the product may have only one.
    if (!product) return;
    setRemark({ colour: shownProduct.code, text, isSizeWanted: text === undefined });
    show(place);
  }

  function choose(size: VariantOption | undefined) {
    setSelectedSize(size);
    // Without `size`, only a waist or only a length is selected, so the page immediately asks for the other one.
    setRemark({ colour: shownProduct.code, isSizeWanted: !size });
  }

  function chooseFulfilment(newFulfilment: Fulfilment) {
    setFulfilment(newFulfilment);
    // Removes the message, which may be about the stock of the other delivery mode.
    showRemark();
  }

  function changeColour(code: string) {
    // A preselected size counts as selected by the shopper, so that it can be kept in the next colour.
    if (variant) setSelectedSize(variant);
    return loading.load(code);
  }

  const chooseQuantity = () =>
    showQtySelectPopup(quantity, getMaxQuantity(offer), 1, false).then((newQuantity) => {
      if (newQuantity) setQuantity(newQuantity);
      setRemark({});
    }, ignore);

  function showLimit(room: number) {
    const quantity = tr.string(room === 1 ? ProductDisplay.ITEM : ProductDisplay.ITEMS, { quantity: room });
    const { MAX_AVAILABLE_QUANTITY_ERROR, MAX_ORDER_QUANTITY_ERROR } = ProductDisplay;
    const text = tr.string(room > 0 ? MAX_AVAILABLE_QUANTITY_ERROR : MAX_ORDER_QUANTITY_ERROR, { quantity });
    if (edition.showsRefusalsOnPage && isProductVisible()) ToastNotification(text);
    showRefusal(text);
  }

  function reportAddition(units: number) {
    const isForPickup = fulfilment === RADIO_KEY.BOPIS;
    const { guid, additionalPaymentInfos } = getState().cart.data;
    // Removes a gift card that was applied to the bag, because its amount was calculated for the old total.
    if (additionalPaymentInfos?.length) chainActionCreators().giftCard.removeGiftCard(dispatch).catch(ignore);
    sendAnalyticsAddTobag(isForPickup ? 'pickup' : 'ship', {
      product: shownProduct,
      variantCode: variant?.code ?? '',
      quantity: units,
      cartId: guid,
    });
    if (!stock.canPickUp) return ToastNotification(tr.string(Bag.ITEM_ADDED_TO_BAG));
    ToastNotification(tr.string(isForPickup ? Bag.ITEM_ADDED_TO_PICKUP : Bag.ITEM_ADDED_TO_BAG_SHIP));
  }

  function handleResult(added: AddToBagResult) {
    if (added.outcome === 'added') reportAddition(quantity);
    if (added.outcome === 'limit') showLimit(added.room);
    if (added.outcome === 'addedSome') {
      reportAddition(added.units);
      showLimit(added.units);
    }
    if (added.outcome === 'eGiftCardInBag') showRefusal(tr.string(errors.E_GIFT_CARD_IN_BAG), 'footer');
  }

  function handleFailure(error: VellsException) {
    const text = getShopperMessage(error);
    const isOutdated = error instanceof BagLimitError && isProductVisible();
    if (edition.showsRefusalsOnPage && !isGenericMessage(text)) showRefusal(text, 'shipping');
    else void showErrorPopup(error);
    if (!isOutdated) return;
    // The shop has fewer units than the page shows, so the product and its stock are loaded again.
    void refresh();
    visit();
  }

  const add = () =>
    singleFlight(async () => {
      showRemark();
      // An e-gift card needs a recipient, and only `EGiftCardScreen` asks for one.
      if (shownProduct.giftCardType === ELECTRONIC_GIFTCARD_TYPE)
        return void (await navShowModal({ name: 'EGiftCardScreen' }).catch(ignore));
      setIsAdding(true);
      if (cartAbandonmentEnabled())
        actionCreators.abandonment.setAbanonmentCart(dispatch, getState().cart.data.guid ?? '');
      await addToBag(dispatch, offer, fulfilment === RADIO_KEY.BOPIS ? store : undefined).then(
        handleResult,
        handleFailure,
      );
      setIsAdding(false);
    });

  function showDisabledReason() {
    if (!variant) return askForSize();
    showRefusal(getDisabledReason(offer, tr));
  }

  const trackNotificationOffer = useEffectEvent(() => {
    if (cta.action === 'notify' && !cta.isDone) notice.trackOffer();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: sent once for each size, not at every render
  useEffect(() => trackNotificationOffer(), [cta.action, variant?.code]);

  return {
    ...stock,
    ...loading,
    ...useStoreSearch(componentId, variant, show),
    product: shownProduct,
    isReady: product !== undefined,
    hasPreview: tile !== undefined,
    /** The picture from the product list, shown until the high-resolution picture has loaded. */
    preview: (tile?.galleryList?.galleryImage ?? tile?.images)?.[0]?.url,
    shownId,
    offer,
    cta,
    isBusy: loading.isPending || stock.isPending || isAdding || notice.isPending,
    notice,
    remark: currentRemark,
    reviews: useReviews(shownProduct, product !== undefined),
    scroller,
    changeColour,
    showRemark,
    askForSize,
    choose,
    chooseQuantity,
    chooseFulfilment,
    add,
    showDisabledReason,
  };
}

export type Page = ReturnType<typeof useProductPage>;
