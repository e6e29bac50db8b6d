import { trKeys, useTr } from '@/i18n';
import { Text, View } from '@/platform/ui';
import { actionCreators, useAppDispatch, vkaFlows } from '@/store';
import { PaymentMethod, PaymentSelectionEvent, trackPaymentSelection } from '@/store/checkoutEvents';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { ConfirmPopupStyles, showConfirmPopup, showErrorPopup } from '@/ui/popups';
import { CheckoutStyles } from '@/ui/styles';
import type { Checkout } from '../model/checkout';

const { Checkout: texts, Common } = trKeys;

/** Removes a saved Venmo account. */
export function RemoveVenmo({ checkout: { entries, venmoInfo } }: { checkout: Checkout }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { paymentId, user } = venmoInfo ?? {};
  if (!paymentId) return null;

  async function remove(paymentDetailsId: string) {
    const isSure = await showConfirmPopup({
      message: tr.string(texts.REMOVE_VENMO),
      confirmText: tr.string(texts.REMOVE),
      cancelText: tr.string(texts.CANCEL),
      description: (
        <View style={[ConfirmPopupStyles.description, ConfirmPopupStyles.descriptionContainer]}>
          <Text style={ConfirmPopupStyles.descriptionText} testID={automation.id.PaymentDetails.DescriptionRemoveVenmo}>
            {tr.string(texts.REMOVE_VENMO_DESC_PREFIX)}
            <Text style={ConfirmPopupStyles.descriptionTextBold}>{user}</Text>
            {tr.string(texts.REMOVE_VENMO_DESC_SUFIX)}
          </Text>
        </View>
      ),
    });
    if (!isSure) return;
    await vkaFlows.paymentInfos.removePaymentInfo(dispatch, { paymentDetailsId });
    actionCreators.cart.setVenmoInfo(dispatch, undefined);
    trackPaymentSelection(PaymentSelectionEvent.REMOVE, PaymentMethod.VENMO, entries);
  }

  return (
    <Touchable
      role="button"
      aria-label={`${tr.string(Common.REMOVE)} ${tr.string(texts.VENMO)}`}
      hitSlop={12}
      onPress={() => void remove(paymentId).catch(showErrorPopup)}
    >
      <Text style={CheckoutStyles.textPrimary}>{tr.string(Common.REMOVE)}</Text>
    </Touchable>
  );
}
