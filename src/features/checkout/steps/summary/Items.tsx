import { CART_TYPE, isCartContainsEGiftCard } from '@/commerce/entries';
import { isIncludedInOrder } from '@/commerce/reservations';
import { bopisEnabled } from '@/core/featureFlags';
import { palette } from '@/design/theme';
import { bagEdition, CartItemRegionsContainer, GroupHeader } from '@/features/bag';
import { StyleSheet, View } from '@/platform/ui';
import type { CartEntry } from '@/records/cart';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import type { CheckoutPage } from '../../page/types';
import { DeliveryDetails, EGiftCardDetails, PickupDetails } from './Delivery';

const testIds = automation.id.SelfCheckoutSummaryDetails;

const compareNewestFirst = (a: CartEntry, b: CartEntry) => b.entryNumber - a.entryNumber;

/** The products, grouped by the way they reach the shopper. Each group ends with the details of this way. */
export function Items({ page: { checkout, componentId } }: { page: CheckoutPage }) {
  const isElectronic = isCartContainsEGiftCard(checkout.entries);
  const hasPickup = useAppSelector(bopisEnabled);
  return bagEdition()
    .groups(checkout.entries)
    .map((group, index) => (
      <View key={group.name} testID={testIds.CartItem} style={styles.group}>
        <GroupHeader
          group={group}
          isCounted={checkout.cartType === CART_TYPE.MIXED_CART || (isElectronic && hasPickup)}
          captionId={format(testIds.ShipType, { index })}
        />
        {group.entries
          .filter((entry) => isIncludedInOrder(entry, checkout.reservationDetails?.reservationItems))
          .toSorted(compareNewestFirst)
          .map((entry) => (
            <CartItemRegionsContainer
              key={entry.entryNumber}
              entry={entry}
              componentId={componentId}
              // Without this, a tap would open the product page below the popup.
              disabled
            />
          ))}
        {isElectronic && <EGiftCardDetails checkout={checkout} />}
        {!isElectronic &&
          (group.name === 'ship' ? <DeliveryDetails checkout={checkout} /> : <PickupDetails checkout={checkout} />)}
      </View>
    ));
}

const styles = StyleSheet.create({
  group: { paddingVertical: 8, borderBottomWidth: 8, borderColor: palette.lightGrey },
});
