import { type Texts, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, useKeyboardHeight, View } from '@/platform/ui';
import type { Confirmation } from '@/store/confirmation';
import { automation } from '@/ui/automation';
import { Ruler, useIsShortScreen } from '@/ui/controls';
import type { PopupContent, PopupProps } from '@/ui/popups';
import { CheckoutStyles } from '@/ui/styles';
import { checkoutEdition } from '../editions';
import type { Checkout } from '../model/checkout';
import { CheckoutStep } from '../steps';
import { useCheckout } from './useCheckout';

const testIds = automation.id.Checkout;
const texts = trKeys.Checkout;

function formatItemCount(tr: Texts, quantity: number) {
  if (checkoutEdition().hasEnglishItemCount) return `(${quantity} ${quantity > 1 ? 'items' : 'item'})`;
  return tr.string(quantity === 1 ? texts.ITEM : texts.ITEMS, { quantity });
}

/** The title above every step. */
function Title({ checkout }: { checkout: Checkout }) {
  const tr = useTr();
  const quantity = checkoutEdition().itemCount(checkout);
  return (
    <View style={styles.title}>
      <Text role="heading" style={CheckoutStyles.title} testID={testIds.SecureCheckoutTitle}>
        {tr.string(texts.SECURE_CHECKOUT)}
      </Text>
      {quantity ? (
        <Text style={CheckoutStyles.itemCount} testID={testIds.ItemCount}>
          {formatItemCount(tr, quantity)}
        </Text>
      ) : null}
    </View>
  );
}

/** The checkout of all editions, from the bag to the order. */
export const CheckoutPopupContainer: PopupContent<PopupProps<'CheckoutPopupContainer'>, Confirmation> = (props) => {
  const { place, page } = useCheckout(props);
  const isTyping = useKeyboardHeight() > 0;
  const isShort = useIsShortScreen();
  return (
    <View style={styles.popup}>
      {/*
       * On a small screen, the keyboard leaves little room. The title is then hidden, because each step has its own.
       */}
      {!(isTyping && isShort) && <Title checkout={page.checkout} />}
      <Ruler />
      <CheckoutStep place={place} page={page} />
    </View>
  );
};

const styles = StyleSheet.create({
  popup: { flexShrink: 1 },
  title: { gap: 4, paddingHorizontal: 24, paddingBottom: 16 },
});
