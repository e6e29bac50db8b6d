import { useState } from 'react';
import { getPromoCodes } from '@/commerce/vouchers';
import { SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { Text, View } from '@/platform/ui';
import { chainActionCreators, getState, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Icon, Touchable } from '@/ui/controls';
import { showConfirmPopup, showErrorPopup } from '@/ui/popups';
import { ToastNotification } from '@/ui/toast';
import { trackCodeApplied, trackCodeDenied, trackCodeEntered } from './analytics';
import type { PromotionProps } from './CartPromo';
import { CodeForm, requireAppliedCode } from './CodeForm';
import { offerStyles as styles } from './styles';

const { Bag: texts, ImageAltText } = trKeys;

/** The section for promotion codes in shops without promotion cards. */
export function CartPromoContainer({ cart, parentRef }: PromotionProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [isOpen, setIsOpen] = useState(false);
  const isBusy = useAppSelector((state) => state.cart.hasPendingRequest);
  const codes = getPromoCodes(cart.appliedVouchers).map(({ code }) => code);

  async function apply(voucherId: string) {
    const { entries = [] } = getState().cart.data;
    trackCodeEntered(voucherId, entries);
    const adding = chainActionCreators()
      .cart.addVoucher(dispatch, { voucherId })
      .then((cart) => requireAppliedCode(voucherId, cart));
    adding.catch(() => trackCodeDenied(voucherId, entries));
    trackCodeApplied(voucherId, await adding);
    ToastNotification(tr.string(texts.PROMO_APPLIED));
    setIsOpen(false);
  }

  async function remove(voucherId: string) {
    const message = tr.string(texts.CONFIRM_TO_REMOVE_PROMO_CODE);
    if (!(await showConfirmPopup({ message, confirmText: tr.string(texts.REMOVE_PROMO_CODE) }))) return;
    await chainActionCreators()
      .cart.removeVoucher(dispatch, { voucherId })
      .then(() => ToastNotification(tr.string(texts.PROMO_REMOVED)), showErrorPopup);
  }

  return (
    <View style={styles.section}>
      <Touchable
        role="button"
        aria-expanded={isOpen}
        testID={automation.id.Cart.PromoCodeAddButton}
        style={styles.opener}
        onPress={() => setIsOpen(!isOpen)}
      >
        <Text style={styles.title}>{tr.string(codes.length > 0 ? texts.PROMO_NO_MARK : texts.PROMO)}</Text>
        <Text style={styles.text}>{tr.string(texts.ADD_PROMO_CODE)}</Text>
        {isOpen ? <SvgRes.Dash aria-hidden /> : <SvgRes.Add aria-hidden />}
      </Touchable>
      {codes.map((code) => (
        <View key={code} style={styles.code}>
          <Text style={styles.text}>{code}</Text>
          {isOpen && (
            <Icon
              SvgIcon={SvgRes.CloseSmallDark}
              accessibilityLabel={`${tr.string(ImageAltText.REMOVE_PROMO)}, ${code}`}
              automationId={automation.id.Cart.PromoCodeRemoveButton}
              disabled={isBusy}
              onDebouncedPress={() => remove(code)}
            />
          )}
        </View>
      ))}
      {isOpen && <CodeForm parentRef={parentRef} isBusy={isBusy} apply={apply} />}
    </View>
  );
}
