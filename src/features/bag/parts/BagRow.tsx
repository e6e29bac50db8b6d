import { useState } from 'react';
import { isBopisCartItem, isEGiftCardItem } from '@/commerce/entries';
import { bopisEnabled, favoritesEnabled, pc9Limit } from '@/core/featureFlags';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { ActivityIndicator, StyleSheet, Text } from '@/platform/ui';
import type { CartEntry } from '@/records/cart';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { Icon, SwipeableRow, Touchable } from '@/ui/controls';
import { bagEdition } from '../editions';
import type { EntryStock } from '../model/stock';
import { hasFewUnitsLeft } from '../model/stock';
import { useBackInStockRequest } from '../page/useBackInStockRequest';
import { useEntryActions } from '../page/useEntryActions';
import { CartItemRegionsContainer } from './CartItem';

type Props = {
  componentId: string;
  entry: CartEntry;
  /** The largest quantity that can be chosen. */
  maxQuantity: number;
  toShip: EntryStock['toShip'];
  inStore: EntryStock['inStore'];
  /** The store where the entry would be picked up. */
  storeId?: string;
  /** The reason if the entry cannot be ordered at all, or not with this quantity or to this address. */
  problem?: TextKey;
  /** A note about gift options, which is the same for all entries. */
  giftNote?: TextKey;
  canBeFavourite: boolean;
  moveToFavourites: (entry: CartEntry) => Promise<void>;
};

const testIds = automation.id.Cart;
const texts = trKeys.Bag;
/** These problems are shown above the links of the row, all others below them. */
const soldOutTexts: readonly (TextKey | undefined)[] = [texts.ITEM_OUT_OF_STOCK, texts.ITEM_OUT_OF_STOCK_STORE];

/** An entry of the bag, with everything that the shopper can do with it. */
export function BagRow({
  componentId,
  entry,
  maxQuantity,
  toShip,
  inStore,
  storeId,
  problem,
  giftNote,
  ...props
}: Props) {
  const tr = useTr();
  const [isSwiped, setIsSwiped] = useState(false);
  const actions = useEntryActions(entry, { maxQuantity, moveToFavourites: props.moveToFavourites });
  const remind = useBackInStockRequest(entry);
  const hasFavourites = useAppSelector(favoritesEnabled) || bagEdition().row.limit !== undefined;
  const { entryNumber: index, product } = entry;
  const { extras, limit } = bagEdition().row;
  const isSoldOut = soldOutTexts.includes(problem);
  const problemId =
    problem === texts.QUANTITY_NOT_AVAILABLE_SHIP ? testIds.QuantityNotAvailableError : testIds.ProductError;
  const problemText = problem && (
    <Text role="alert" style={styles.problem} testID={format(problemId, { index })}>
      {tr.string(problem)}
    </Text>
  );
  const removeWithQuestion = () => actions.confirmRemoval().then((isSure) => isSure || setIsSwiped(false));
  return (
    <SwipeableRow
      isSwiped={isSwiped}
      onSwipe={() => setIsSwiped(!isSwiped)}
      onDelete={actions.remove}
      automationID={format(testIds.RemoveProductButton, { index })}
    >
      <CartItemRegionsContainer
        componentId={componentId}
        entry={entry}
        isLeaving={actions.isLeaving}
        aside={
          <Icon
            inline
            SvgIcon={SvgRes.CloseSmallDark}
            accessibilityLabel={`${tr.string(trKeys.ImageAltText.REMOVE_ITEM_CART)}, ${product.name}`}
            automationId={format(testIds.RemoveProductFromCartIcon, { index })}
            onDebouncedPress={removeWithQuestion}
          />
        }
        quantity={
          <Quantity
            index={index}
            quantity={actions.quantity}
            isChanging={actions.isChanging}
            onPress={isEGiftCardItem(product) ? undefined : actions.chooseQuantity}
          />
        }
      >
        {extras.includes('fewLeft') && hasFewUnitsLeft(entry, { toShip, inStore }) && (
          <Text role="alert" style={styles.note}>
            {tr.string(texts.FEWER_FIVE)}
          </Text>
        )}
        {giftNote && (
          <Text style={styles.note} testID={testIds.GiftOptionNotAvailable}>
            {tr.string(giftNote)}
          </Text>
        )}
        {isSoldOut && problemText}
        {extras.includes('notify') && problem === texts.ITEM_OUT_OF_STOCK && (
          <Link
            label={tr.string(texts.GET_NOTIFIED)}
            testID={format(testIds.ItemOutOfStockError, { index })}
            onPress={remind}
          />
        )}
        {limit !== undefined && entry.quantity >= limit && (
          <Text style={styles.problem}>
            {tr.string(entry.quantity > limit ? texts.EXCEEDED_MAX_QUANTITY : texts.REACHED_MAX_QUANTITY, { pc9Limit })}
          </Text>
        )}
        {hasFavourites && props.canBeFavourite && (
          <Link
            label={tr.string(trKeys.Favorites.MOVE_TO_FAVORITES)}
            testID={format(testIds.MoveItemFromCartToFavorites, { index })}
            onPress={actions.save}
          />
        )}
        {extras.includes('shipOrPickup') && (
          <DeliverySwitch
            entry={entry}
            stock={{ toShip, inStore }}
            storeId={storeId}
            onChange={actions.changeDelivery}
          />
        )}
        {!isSoldOut && problemText}
      </CartItemRegionsContainer>
    </SwipeableRow>
  );
}

type QuantityProps = { index: number; quantity: number; isChanging: boolean; onPress?: () => unknown };

function Quantity({ index, quantity, isChanging, onPress }: QuantityProps) {
  const tr = useTr();
  const text = `${tr.string(texts.QTY)} ${quantity}`;
  const id = format(testIds.ProductQuantityText, { index });
  if (!onPress) return <Text style={styles.quantityText}>{text}</Text>;
  return (
    <Touchable
      role="button"
      aria-label={`${text}, ${tr.string(trKeys.ImageAltText.CHANGE_QTY)}`}
      aria-busy={isChanging}
      testID={format(testIds.ProductQuantityButton, { index })}
      style={styles.quantity}
      onPress={onPress}
    >
      <Text style={styles.quantityText} testID={id}>
        {text}
      </Text>
      {isChanging ? (
        <ActivityIndicator size="small" color={palette.activityIndicatorGrey} style={styles.spinner} />
      ) : (
        <SvgRes.BottomArrow aria-hidden />
      )}
    </Touchable>
  );
}

type DeliverySwitchProps = {
  entry: CartEntry;
  stock: EntryStock;
  storeId?: string;
  onChange: (storeId?: string) => unknown;
};

/** A link that changes the entry from shipping to pickup, or back. */
function DeliverySwitch({ entry, stock: { toShip, inStore }, storeId, onChange }: DeliverySwitchProps) {
  const tr = useTr();
  const hasPickup = useAppSelector(bopisEnabled);
  const isAwaited = useAppSelector(({ cart }) => storeId && !cart.multiAvailability?.length);
  const isPickup = isBopisCartItem(entry);
  const stock = isPickup ? toShip : inStore;
  if (!hasPickup) return null;
  // Keeps the space free until the stock is known, so that the links do not move while the shopper taps.
  if (stock === undefined) return isAwaited && <Text style={[styles.note, styles.link]}> </Text>;
  const { entryNumber: index } = entry;
  if (stock <= 0)
    return (
      <Text style={[styles.note, styles.link]} testID={format(testIds.ItemNotAvailableForDelivery, { index })}>
        {tr.string(texts.NOT_AVAILABLE_FOR, { mode: tr.string(isPickup ? texts.SHIPPING_CART : texts.STORE_PICK_UP) })}
      </Text>
    );
  return (
    <Link
      label={tr.string(texts.CHANGE_TO, { mode: tr.string(isPickup ? texts.SHIPPING_CART : texts.PICK_UP_CART) })}
      testID={format(testIds.ChangeDeliveryOrPickup, { index })}
      onPress={() => onChange(isPickup ? undefined : storeId)}
    />
  );
}

type LinkProps = { label: string; testID: string; onPress: () => unknown };

const Link = ({ label, testID, onPress }: LinkProps) => (
  <Touchable role="button" testID={testID} hitSlop={8} style={styles.link} onPress={onPress}>
    <Text style={styles.linkText}>{label}</Text>
  </Touchable>
);

const styles = StyleSheet.create({
  quantity: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    minHeight: 36,
    marginVertical: 4,
    paddingLeft: 12,
    borderWidth: 1,
    borderColor: palette.outlinedGrey,
  },
  quantityText: typography.header4,
  spinner: { width: 44 },
  note: { ...typography.meta, color: palette.grey },
  problem: { ...typography.meta, color: palette.red },
  link: { alignSelf: 'flex-start', paddingVertical: 6 },
  linkText: { ...typography.meta, textDecorationLine: 'underline' },
});
