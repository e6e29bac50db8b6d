import { isValidAddress, showAddress } from '@/commerce/addressRules';
import { clickAndCollect, shipToAddress } from '@/core/featureFlags';
import { SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { Address } from '@/records/address';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { AddressLines } from '@/ui/purchase';
import { CheckoutStyles } from '@/ui/styles';
import { addressEdition } from '../editions';

const { Checkout, Error: errors } = trKeys;

type Props = {
  /**
   * The delivery address. The checkout passes its own copy, because an order empties the bag in the Redux store before
   * the checkout closes.
   */
  address?: Address;
  onGoToShipping: () => void;
  onGoToAddShippingAddress: () => void;
  disabled?: boolean;
};

/** The row of the checkout that shows the delivery address. */
export function ShippingOverviewContainer({ address, onGoToShipping, onGoToAddShippingAddress, disabled }: Props) {
  const tr = useTr();
  const { addressesOf, selectionStep } = addressEdition();
  const hasBook = useAppSelector((state) => Boolean(selectionStep.opensWithoutAddress && addressesOf(state)?.length));
  const isOnlyPickedUp = useAppSelector(() => clickAndCollect() && !shipToAddress());
  const hint = isOnlyPickedUp ? Checkout.ADD_PICKUP_LOCATION : Checkout.ADD_SHIPPING_ADDRESS;
  return (
    <Touchable
      role="button"
      disabled={disabled}
      aria-disabled={disabled}
      testID={automation.id.Checkout.ShippingContainer}
      style={disabled ? CheckoutStyles.sectionRowDisabled : CheckoutStyles.sectionRow}
      onPress={address || hasBook ? onGoToShipping : onGoToAddShippingAddress}
    >
      <Text style={CheckoutStyles.textPrimary}>{tr.string(Checkout.SHIPPING)}</Text>
      <View style={CheckoutStyles.sectionRight}>
        {address && showAddress(address) ? (
          <View style={styles.address}>
            <AddressLines address={address} style={styles.line} />
            {!isValidAddress(address) && (
              <Text style={[CheckoutStyles.error, styles.line]}>{tr.string(errors.INVALID_ADDRESS)}</Text>
            )}
          </View>
        ) : (
          <Text style={CheckoutStyles.sectionRightText}>{tr.string(hint)}</Text>
        )}
        <SvgRes.Add aria-hidden />
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  /** Limits the width of the lines, so that a long word is broken and does not overlap the title. */
  address: { flexShrink: 1, marginLeft: 16 },
  line: { textAlign: 'right' },
});
