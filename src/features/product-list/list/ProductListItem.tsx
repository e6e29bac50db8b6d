import { plpFavoritesEnabled } from '@/core/featureFlags';
import { imgRes } from '@/design/resources';
import { isMerak, isVka } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import type { ProductTile } from '@/records/product';
import { useAppDispatch, useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import {
  isGoldLoopProduct,
  isMemberExclusive,
  ProductImage,
  ProductListItemStyles,
  ProductPrice,
  ProductPriceMERAK,
  ProductTitle,
} from '@/ui/products';
import { getPositionInList } from '../model/paging';
import {
  availabilityLabel,
  getAccessibilityLabel,
  getImageFormatGroup,
  getProductImages,
  isUnavailable,
  type TileProduct,
  toIndianTile,
} from '../model/tile';
import { openProduct } from '../openProduct';
import { toggleFavourite } from './favourite';
import { ProductListSwatches } from './ProductListSwatches';
import type { ShoppingContext } from './types';
import { getCurrentList } from './useProductList';

const priceStyleProps = {
  priceContainerStyle: ProductListItemStyles.productPriceContainer,
  priceStyle: ProductListItemStyles.productPrice,
  originalPriceStyle: ProductListItemStyles.oldPrice,
};

type Props = { product: ProductTile; componentId: string; context: ShoppingContext };

/** Each tile selects its data from the Redux state, so that a new favourite re-renders only one tile. */
export function ProductListItem({ product: tile, componentId, context }: Props) {
  const product: TileProduct = isMerak ? toIndianTile(tile) : tile;
  const tr = useTr();
  const dispatch = useAppDispatch();
  const showFavorited = useAppSelector(plpFavoritesEnabled) && !isMerak;
  const isFavorited = useAppSelector(({ favorites }) => favorites.data.productCodes?.[product.code] !== undefined);
  const goldLoop = useAppSelector(({ user }) => isGoldLoopProduct(product, user.data.loyaltyCustomer)) && !isMerak;

  const open = () => {
    const position = getPositionInList(getCurrentList(componentId).products, product.code);
    openProduct(componentId, product, isMerak ? context : { ...context, goldLoop, position });
  };
  const toggle = () =>
    toggleFavourite(dispatch, { product, categoryName: getCurrentList(componentId).categoryName, isFavorited });

  return (
    <View style={styles.tile}>
      {goldLoop && (
        <View style={ProductListItemStyles.goldLoopBadgeContainer}>
          <Image
            source={imgRes.iconVellLogoGoldLoop}
            resizeMode="contain"
            style={ProductListItemStyles.goldLoopBadge}
          />
        </View>
      )}
      <ProductImage
        images={getProductImages(product)}
        formatGroup={getImageFormatGroup(product)}
        product={product}
        showFavorited={showFavorited}
        isFavorited={isFavorited}
        onFavoritesPress={toggle}
        onPress={open}
      />
      <Touchable
        role="link"
        aria-label={getAccessibilityLabel(product, goldLoop, tr)}
        testID={format(automation.id.Search.ProductContainer, { index: product.code })}
        style={styles.facts}
        onPress={open}
      >
        {(product.variantOptions ?? product.swatches) && <ProductListSwatches product={product} />}
        {product.merchantBadge && <Text style={ProductListItemStyles.merchantBadgeText}>{product.merchantBadge}</Text>}
        <ProductTitle productName={product.name} productCode={product.code} />
        {isMerak ? (
          <ProductPriceMERAK
            price={product.price}
            automationID={format(automation.id.Search.ProductPrice, { index: product.code })}
            {...priceStyleProps}
          />
        ) : (
          <ProductPrice index={0} price={product.price} {...priceStyleProps} />
        )}
        {isVka && product.preOrder && (
          <Text style={ProductListItemStyles.comingSoonLabel}>{tr.string(trKeys.ProductList.PRE_ORDER)}</Text>
        )}
        {isUnavailable(product) && (
          <Text style={product.comingSoon ? ProductListItemStyles.comingSoonLabel : ProductListItemStyles.soldOutLabel}>
            {availabilityLabel(product, tr)}
          </Text>
        )}
        {product.promotionalBadge && (
          <Text style={ProductListItemStyles.promotionLabel}>{product.promotionalBadge}</Text>
        )}
        {isMemberExclusive(product) && (
          <Text style={ProductListItemStyles.productMemberExclusiveLabel}>
            {tr.string(trKeys.ProductList.MEMBER_EXCLUSIVE)}
          </Text>
        )}
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { flex: 1 },
  facts: { flexGrow: 1, paddingBottom: 24 },
});
