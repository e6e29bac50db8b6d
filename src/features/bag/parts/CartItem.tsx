import type { ReactNode } from 'react';
import { formatShipDate } from '@/commerce/deliveryDates';
import { isBackOrderItem, isBopisCartItem, isEGiftCardItem, isGiftCardItem, isPreOrderItem } from '@/commerce/entries';
import { filterImages, ImageFormatGroup } from '@/commerce/images';
import { ignore } from '@/core/ignore';
import { navPush, navShowModal } from '@/core/navigation';
import { imgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import type { CartEntry } from '@/records/cart';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { isGoldLoopProduct, ProductPrice, ProductPriceMERAK } from '@/ui/products';
import { bagEdition } from '../editions';
import { getProductPageId } from '../model/bag';
import { CartItemPromo } from './CartItemPromo';

type Props = {
  /** The ID of the screen that opens the product page after a tap. */
  componentId: string;
  entry: CartEntry;
  disabled?: boolean;
  /** The reservation has found that the product is out of stock, so the entry is not shown. */
  OOSProduct?: boolean;
  /** Dims the entry while it is being removed. */
  isLeaving?: boolean;
  /** Replaces the text with the quantity, for example by a button. */
  quantity?: ReactNode;
  /** Shown beside the name. */
  aside?: ReactNode;
  children?: ReactNode;
};

const testIds = automation.id.Cart;
const texts = trKeys.Bag;

function openProduct(componentId: string, { product }: CartEntry) {
  if (isGiftCardItem(product)) return navShowModal({ name: 'PhysicalGiftCardsScreen' }).catch(ignore);
  if (isEGiftCardItem(product)) return navShowModal({ name: 'EGiftCardScreen' }).catch(ignore);
  const passProps = { productId: getProductPageId(product), headerTitle: product.name };
  return navPush(componentId, { name: 'ProductDisplayScreen', passProps }).catch(ignore);
}

const priceRenderers = {
  levels: ({ entryNumber, product }: CartEntry) => (
    <ProductPrice price={product.price} index={entryNumber} {...priceStyleProps} />
  ),
  numbers: ({ entryNumber, product }: CartEntry) => (
    <ProductPriceMERAK
      price={product.price}
      automationID={format(testIds.ProductPrice, { index: entryNumber })}
      {...priceStyleProps}
    />
  ),
};

/** The shipping date of a pre-order or back order. */
function ShippingDateNote({ entry }: { entry: CartEntry }) {
  const tr = useTr();
  if (!isPreOrderItem(entry) && (!isBackOrderItem(entry) || isBopisCartItem(entry))) return null;
  const { preOrderShipDate, stock } = entry.product;
  const date = formatShipDate(tr, isPreOrderItem(entry) ? preOrderShipDate : stock.asnDate);
  return (
    <Text style={styles.ahead} testID={testIds.PreOrderBackOrder}>
      <Text style={styles.strong}>{tr.string(isPreOrderItem(entry) ? texts.PRE_ORDER : texts.BACK_ORDER)}</Text>
      {date && tr.string(texts.ESTIMATED_SHIP_DATE, { date })}
    </Text>
  );
}

/** An entry, as the bag and the order summary show it. */
export function CartItemRegionsContainer({ componentId, entry, OOSProduct, ...props }: Props) {
  const tr = useTr();
  const isMember = useAppSelector(({ user }) => Boolean(user.data.loyaltyCustomer));
  if (OOSProduct) return null;
  const { entryNumber: index, product } = entry;
  const { hasGifts, row } = bagEdition();
  const freeGift = hasGifts && entry.freeGift;
  const isCard = isGiftCardItem(product) || isEGiftCardItem(product);
  const size = isCard || freeGift ? undefined : product.baseOptions?.[0]?.selected?.displaySizeDescription;
  const hasTotal = row.price === undefined;
  const label = (name: string) => (hasTotal ? `${tr.withColon(name)} ` : '');
  const sizeText = Boolean(size) && (
    <Text style={styles.detail} testID={format(testIds.ProductSize, { index })}>
      {label(tr.string(texts.SIZE))}
      {size}
    </Text>
  );
  const open = () => openProduct(componentId, entry);
  return (
    <View style={[styles.row, props.isLeaving && styles.leaving]}>
      <Touchable
        role="link"
        aria-label={product.name}
        disabled={props.disabled}
        testID={format(testIds.ProductImage, { index })}
        onPress={open}
      >
        <Image
          source={{ uri: filterImages(product.images, { group: ImageFormatGroup.Cart })[0]?.url ?? '' }}
          resizeMode="cover"
          accessible={false}
          style={styles.image}
        />
        {isGoldLoopProduct(product, isMember) && (
          <View style={styles.badge} testID={testIds.GoldLoopBadgeContainer}>
            <Image source={imgRes.iconVellLogoGoldLoop} resizeMode="contain" style={styles.logo} accessible={false} />
          </View>
        )}
      </Touchable>
      <View style={styles.summary}>
        <ShippingDateNote entry={entry} />
        {freeGift && <Text style={styles.strong}>{tr.string(texts.GIFT_WITH_PURCHASE)}</Text>}
        <View style={styles.title}>
          <Touchable role="link" disabled={props.disabled} style={styles.name} onPress={open}>
            <Text style={typography.header4} testID={format(testIds.ProductName, { index })}>
              {product.name}
            </Text>
          </Touchable>
          {props.aside}
        </View>
        {Boolean(product.colorName) && (
          <Text style={styles.detail} testID={format(testIds.ProductColor, { index })}>
            {label(tr.string(texts.COLOR))}
            {product.colorName}
          </Text>
        )}
        {hasTotal && sizeText}
        {freeGift ? (
          <>
            <Text style={styles.price}>{entry.totalPrice?.formattedValue}</Text>
            <Text style={styles.detail}>{tr.string(texts.GIFT_AVAILABILITY_MESSAGE)}</Text>
          </>
        ) : (
          <>
            {row.price && priceRenderers[row.price](entry)}
            <CartItemPromo entry={entry} />
            <View style={styles.quantity}>
              {!hasTotal && sizeText}
              {props.quantity ?? (
                <Text style={styles.detail} testID={format(testIds.ProductQuantityText, { index })}>
                  {tr.string(texts.QTY)} {entry.quantity}
                </Text>
              )}
              {hasTotal && (
                <Text style={styles.total} testID={format(testIds.ProductPrice, { index })}>
                  {entry.totalPrice?.formattedValue}
                </Text>
              )}
            </View>
          </>
        )}
        {isCard && <Text style={styles.detail}>{tr.string(texts.NOT_ELIGIBLE_FOR_RETURN_PROMOTION)}</Text>}
        {props.children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12, paddingHorizontal: 16, paddingVertical: 12, backgroundColor: palette.white },
  leaving: { opacity: 0.4 },
  image: { width: 120, height: 120, backgroundColor: palette.lightGrey },
  badge: { position: 'absolute', left: 0, top: 70, height: 34 },
  logo: { height: 34, width: 60 },
  summary: { flex: 1, gap: 4 },
  title: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  name: { flex: 1 },
  strong: typography.metaBold,
  ahead: { ...typography.meta, textTransform: 'uppercase' },
  detail: { ...typography.meta, color: palette.grey },
  prices: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  price: typography.metaBold,
  quantity: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  total: { ...typography.metaBold, flexGrow: 1, textAlign: 'right' },
  oldPrice: { ...typography.meta, color: palette.grey, textDecorationLine: 'line-through' },
});

const priceStyleProps = {
  priceContainerStyle: styles.prices,
  priceStyle: styles.price,
  originalPriceStyle: styles.oldPrice,
};
