import type { ComponentProps } from 'react';
import { PaymentMode } from '@/commerce/payment';
import { SvgRes } from '@/design/resources';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { StyleSheet } from '@/platform/ui';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import type { CheckoutPage } from '../page/types';

const { Bag, Checkout } = trKeys;

type Props = {
  page: CheckoutPage;
  /** The automation ID depends on the look of the button. */
  ids: { apple: string; googlePay: string; other: string };
  applePayTitle?: TextKey;
};

/**
 * Places the order, and looks like the button of the wallet that pays. It is the same in the overview and the summary.
 */
export function OrderButton({ page, ids, applePayTitle = Bag.BUY_WITH }: Props) {
  const tr = useTr();
  const { canOrder, checkout, retryOrShowMissing, isBusy, order } = page;
  const shared = {
    disabled: isBusy || !canOrder,
    loading: isBusy,
    ignoresStrayTaps: true,
    onDebouncedPress: () => order(),
    // A press on the disabled button shows what is missing.
    onDebouncedPressWhenDisabled: isBusy ? undefined : retryOrShowMissing,
    // TypeScript does not check the names of spread props by itself.
  } satisfies Partial<ComponentProps<typeof CTAButton>>;
  const spoken = tr.string(Bag.CHECK_OUT);
  if (checkout.paymentMode === PaymentMode.apple)
    return (
      <CTAButton
        {...shared}
        preset={CTAButtonPreset.applePayDark}
        title={tr.string(applePayTitle)}
        rightIcons={[SvgRes.ApplePayLogoLight]}
        rightIconsStyle={styles.applePay}
        accessibilityLabel={spoken}
        automationId={ids.apple}
      />
    );
  if (checkout.paymentMode === PaymentMode.googlePay)
    return (
      <CTAButton
        {...shared}
        preset={CTAButtonPreset.primary}
        title={tr.string(Bag.BUY_WITH)}
        rightIcons={[SvgRes.GPayCTA]}
        accessibilityLabel={spoken}
        automationId={ids.googlePay}
      />
    );
  return (
    <CTAButton
      {...shared}
      preset={CTAButtonPreset.primary}
      title={tr.string(Checkout.PLACE_ORDER)}
      automationId={ids.other}
    />
  );
}

const styles = StyleSheet.create({ applePay: { width: 108, height: 24 } });
