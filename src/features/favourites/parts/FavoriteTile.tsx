import { useState } from 'react';
import { ELECTRONIC_GIFTCARD_TYPE } from '@/commerce/entries';
import { hasOnlyEGiftCard } from '@/commerce/giftCards';
import { ImageFormatGroup } from '@/commerce/images';
import { isPC9 } from '@/commerce/sizes';
import { isMerak } from '@/env';
import { openProduct } from '@/features/product-list';
import { trKeys, useTr } from '@/i18n';
import { Text, View } from '@/platform/ui';
import {
  getState,
  hashDataProp,
  hashDataUpdateStatus,
  InventoryLocations,
  useAppDispatch,
  useAppSelector,
} from '@/store';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { showAddToBagPopup } from '@/ui/popups';
import {
  ProductImage,
  ProductPrice,
  ProductPriceMERAK,
  ProductPriceStyles,
  ProductTitle,
  patchToMobileImages,
} from '@/ui/products';
import { addFavouriteToBag, removeFavourite } from '../actions';
import { findFavourite, getAvailableUnits } from '../model/favourites';
import { FavoritesStyles as styles } from '../styles';
import { FavoritePC9Item } from './FavoritePC9Item';
import { FavoritePC13Item } from './FavoritePC13Item';

/**
 * `text` says why the favourite with this `code` was not added to the bag: it is a gift card, or the bag contains one.
 */
export type AddToBagRefusal = { code: string; text: string };

type Props = {
  code: string;
  /** The position in the list, starting at 0. */
  index: number;
  componentId: string;
  refusal?: AddToBagRefusal;
  onRefusal: (refusal?: AddToBagRefusal) => void;
};

const testIds = automation.id.Recommendation;
const { FAVORITES } = InventoryLocations;
/**
 * In the part with the "Add to bag" button, the automation ids of all favourites contain this number instead of their
 * position.
 */
const sharedAutomationIndex = 1;

/** Each tile selects its product from the Redux state, so that a change re-renders only one tile. */
export function FavoriteTile({ code, index, componentId, refusal, onRefusal }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const product = useAppSelector(({ favorites }) => findFavourite(favorites.data, code));
  const inventoryItems = useAppSelector((state) => hashDataProp(state, 'inventory', FAVORITES, 'inventoryItems'));
  const isCounting = useAppSelector((state) => hashDataUpdateStatus(state, 'inventory', FAVORITES).hasPendingRequest);
  const holdsEGiftCard = useAppSelector(({ cart }) => hasOnlyEGiftCard(cart.data));
  const [isLeaving, setIsLeaving] = useState(false);
  if (!product) return null;

  const units = getAvailableUnits(product, inventoryItems);
  const { name, giftCardType, baseOptions } = product;
  /** An e-gift card needs a recipient, and only its own screen asks for one. */
  const isEGiftCard = giftCardType === ELECTRONIC_GIFTCARD_TYPE;
  const open = () => openProduct(componentId, { code, name, giftCardType }, { isStoreMode: true, baseOptions });
  const leave = () => {
    setIsLeaving(true);
    // A failure needs no message, because the favourite is still in the list.
    return removeFavourite(dispatch, product)
      .catch(() => {})
      .finally(() => setIsLeaving(false));
  };
  const add = async () => {
    // An e-gift card can only be added to an empty bag. If there are other items, `addFavouriteToBag` returns a
    // text that explains this.
    if (isEGiftCard && !getState().cart.data.entries?.length) return open();
    const text = await addFavouriteToBag(dispatch, product, units);
    onRefusal(text ? { code, text } : undefined);
  };
  const looks = { originalPriceStyle: styles.oldPrice, priceContainerStyle: ProductPriceStyles.productPriceContainer };

  return (
    <View style={styles.favoritesContainer}>
      <View style={[styles.favoriteItem, isLeaving && styles.isLeaving]}>
        <View testID={format(testIds.RecommendedItemImage, { index })}>
          <ProductImage
            images={isMerak ? product.galleryImageList?.galleryImage : patchToMobileImages(product)}
            formatGroup={isMerak ? ImageFormatGroup.Thumb : ImageFormatGroup.Grid}
            product={product}
            showFavorited
            isFavorited
            onFavoritesPress={leave}
            onPress={open}
          />
        </View>
        <Touchable role="link" testID={testIds.Title} onPress={open}>
          <ProductTitle productName={product.name} productCode={code} />
          <View testID={format(testIds.RecommendedItemPrice, { index })}>
            {isMerak ? (
              <ProductPriceMERAK
                price={product.price}
                automationID={format(automation.id.Search.ProductPrice, { index })}
                {...looks}
              />
            ) : (
              <ProductPrice price={product.price} index={index} {...looks} />
            )}
          </View>
        </Touchable>
        <View style={styles.favoriteDetail}>
          {isPC9(code) && !holdsEGiftCard ? (
            <FavoritePC9Item
              itemIndex={sharedAutomationIndex}
              isCounting={isCounting === true}
              showBottomSheet={() =>
                isEGiftCard
                  ? open()
                  : showAddToBagPopup({
                      componentId,
                      productId: code,
                      inventory: inventoryItems && { inventoryItems },
                    }).catch(() => {})
              }
            />
          ) : (
            <FavoritePC13Item
              itemIndex={sharedAutomationIndex}
              componentId={componentId}
              product={product}
              hasRunOut={units === 0}
              isCounting={isCounting === true}
              addToCart={add}
            />
          )}
        </View>
        {refusal?.code === code && (
          <Text role="alert" aria-live="polite" style={styles.eGiftError}>
            {refusal.text}
          </Text>
        )}
      </View>
      {isLeaving && (
        <View style={styles.removalContainer}>
          <Text style={styles.removalTextItem}>{tr.string(trKeys.Favorites.PENDING_REMOVED)}</Text>
        </View>
      )}
    </View>
  );
}
