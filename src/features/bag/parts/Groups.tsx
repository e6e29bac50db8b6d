import { CART_TYPE, getCartPreferredStoreId, getEntryKey, isCartContainsEGiftCard } from '@/commerce/entries';
import { isGiftWrapNotAvailable } from '@/commerce/gifts';
import { bopisEnabled } from '@/core/featureFlags';
import { palette, typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { CartEntry } from '@/records/cart';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { bagEdition } from '../editions';
import type { EntryGroup, EntryProblem } from '../editions/types';
import { type Bag, hasNoGiftOptions } from '../model/bag';
import { getEntryStock, getMaxQuantity, isGiftOutOfStock } from '../model/stock';
import { GiftWithPurchaseItem, GiftWithPurchaseOOS } from '../offers/GiftWithPurchase';
import { BagRow } from './BagRow';
import { PickupStore } from './PickupStore';

type Props = {
  bag: Bag;
  componentId: string;
  problems: ReadonlyMap<string, EntryProblem>;
  /** A reservation has found that the free gift is out of stock. */
  isGiftGone: boolean;
  moveToFavourites: (entry: CartEntry) => Promise<void>;
};

const testIds = automation.id.CartNew;
const texts = trKeys.Bag;

function getGiftNote(bag: Bag): TextKey | undefined {
  const { availabilities, entries, shop } = bag;
  if (!bagEdition().row.extras.includes('giftNotes') || shop.country?.isocode === 'CA') return undefined;
  if (hasNoGiftOptions(bag)) return texts.GIFT_OPTION_NOT_AVAILABLE;
  const hasNoWrap = shop.giftWrapEnabled === false || isGiftWrapNotAvailable(entries, availabilities);
  return hasNoWrap ? texts.GIFT_WRAP_NOT_AVAILABLE : undefined;
}

/**
 * Rows need keys that stay when entry numbers change. Identical e-gift cards have the same `getEntryKey`, so all but
 * the first use their position as the key.
 */
function getRowKey(entry: CartEntry, at: number, all: CartEntry[]) {
  const name = getEntryKey(entry);
  return all.findIndex((candidate) => getEntryKey(candidate) === name) === at ? name : at;
}

/** The entries of the bag, in groups for shipping and pickup. */
export function Groups({ bag, componentId, problems, isGiftGone, moveToFavourites }: Props) {
  const { entries } = bag;
  const { groups, hasGifts, row } = bagEdition();
  const preferredStoreId = useAppSelector(({ shopTheStore }) => shopTheStore?.data.preferredStore?.storeId);
  const storeId = getCartPreferredStoreId(entries) ?? preferredStoreId;
  const giftNote = useAppSelector(() => getGiftNote(bag));
  const canBeFavourite = !isCartContainsEGiftCard(entries);
  const isGift = (entry: CartEntry) => hasGifts && entry.freeGift;
  const isGone = (entry: CartEntry) => isGift(entry) && (isGiftGone || isGiftOutOfStock(entry, bag));
  return groups(entries).map((group) => (
    <View key={group.name} style={styles.group}>
      <GroupHeader group={group} isCounted={bag.cartType === CART_TYPE.MIXED_CART || row.limit !== undefined} />
      {group.entries.filter(isGone).map((entry) => (
        <GiftWithPurchaseOOS key={entry.product.code} entry={entry} />
      ))}
      {group.name === 'pickup' && <PickupStore bag={bag} />}
      {row.limit !== undefined && (group.entries[0]?.quantity ?? 0) >= row.limit && <LimitNotice limit={row.limit} />}
      {group.entries.map((entry, at) => {
        if (isGone(entry)) return null;
        if (isGift(entry)) return <GiftWithPurchaseItem key={entry.product.code} entry={entry} />;
        const stock = getEntryStock(entry, bag);
        return (
          <View key={getRowKey(entry, at, group.entries)} style={at > 0 && styles.rule}>
            <BagRow
              {...stock}
              componentId={componentId}
              entry={entry}
              maxQuantity={getMaxQuantity(entry, stock, entries, row.limit)}
              storeId={storeId}
              problem={problems.get(getEntryKey(entry))?.text}
              giftNote={giftNote}
              canBeFavourite={canBeFavourite}
              moveToFavourites={moveToFavourites}
            />
          </View>
        );
      })}
    </View>
  ));
}

/** Says that a product has reached the maximum quantity, and that higher quantities were lowered. */
function LimitNotice({ limit: pc9Limit }: { limit: number }) {
  const tr = useTr();
  return (
    <Text role="alert" style={styles.limit}>
      {tr.string(texts.CART_GLOBAL_ERROR, { pc9Limit })}
    </Text>
  );
}

type HeaderProps = { group: EntryGroup; isCounted: boolean; captionId?: string };

/**
 * The title of a group, with the number of entries if `isCounted`. Entries to ship need a title only if the shop also
 * offers pickup, or if the title shows their number.
 */
export function GroupHeader({ group: { name, entries }, isCounted, captionId = testIds.SHIP_PICKUP }: HeaderProps) {
  const tr = useTr();
  const hasPickup = useAppSelector(bopisEnabled);
  if (!hasPickup && name === 'ship' && !isCounted) return null;
  return (
    <View style={styles.header}>
      <Text role="heading" style={styles.caption} testID={captionId}>
        {tr.string(name === 'ship' ? texts.SHIP : texts.PICK_UP)}
      </Text>
      {isCounted && (
        <Text style={styles.count} testID={testIds.itemCount}>
          {entries.length} {tr.string(entries.length === 1 ? texts.ITEM : texts.ITEMS)}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { paddingVertical: 16, borderBottomWidth: 24, borderColor: palette.rulerGrey },
  rule: { borderTopWidth: 1, borderColor: palette.rulerGrey },
  header: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: 24, paddingVertical: 22 },
  limit: {
    ...typography.meta,
    color: palette.red,
    marginHorizontal: 24,
    padding: 12,
    backgroundColor: palette.lightRed,
  },
  caption: typography.header3,
  count: { ...typography.meta, color: palette.grey },
});
