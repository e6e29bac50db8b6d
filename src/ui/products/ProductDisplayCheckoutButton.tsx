import { type ComponentProps, useEffect, useEffectEvent, useRef } from 'react';
import { sendEvent } from '@/core/analytics/send';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, type ViewStyle } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';

/** `UNAVIALBLE_NOTIFIED` is misspelt, but it is the established name, so don't correct it. */
export const ButtonType = {
  AVAILABLE: 0,
  UNAVIALBLE_NOTIFIED: 1,
  UNAVAILABLE_UNNOTIFIED: 2,
  DEFAULT: 3,
} as const;
export type ButtonType = (typeof ButtonType)[keyof typeof ButtonType];

type Props = {
  buttonType: ButtonType;
  disabled?: boolean;
  loading?: boolean;
  addToCart?: () => unknown;
  /** Called by a tap on the disabled button, to explain why it is disabled. */
  addToCartDisabled?: () => unknown;
  notifyMe?: () => unknown;
  product?: object;
  selectedVariant?: string;
  style?: StyleProp<ViewStyle>;
};

const { ADD_TO_BAG, NOTIFY_IN_STOCK, WE_WILL_NOTIFY } = trKeys.ProductDisplay;
const { UNAVAILABLE_UNNOTIFIED, UNAVIALBLE_NOTIFIED } = ButtonType;

const titles: Partial<Record<ButtonType, TextKey>> = {
  [UNAVAILABLE_UNNOTIFIED]: NOTIFY_IN_STOCK,
  [UNAVIALBLE_NOTIFIED]: WE_WILL_NOTIFY,
};

const trackNotifyMeImpression = (product: object = {}) => {
  sendEvent('Notify Me Impression', { products: { ...product } });
};

/**
 * A button that adds a product to the bag. If the product is sold out, the button offers to notify the shopper when the
 * product is back.
 */
export function ProductDisplayCheckoutButton({ buttonType, disabled = false, selectedVariant, ...props }: Props) {
  const tr = useTr();
  const isOfferReported = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the offer for another size must be reported, too
  useEffect(() => {
    isOfferReported.current = false;
  }, [selectedVariant]);
  const reportOffer = useEffectEvent(() => {
    if (buttonType !== UNAVAILABLE_UNNOTIFIED || isOfferReported.current) return;
    isOfferReported.current = true;
    trackNotifyMeImpression(props.product);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: reports the offer once, not after each render
  useEffect(() => reportOffer(), [buttonType]);

  const title = tr.string(titles[buttonType] ?? ADD_TO_BAG);
  const shared = {
    title,
    accessibilityLabel: title,
    automationId: automation.id.ProductDisplay.AddToBagButton,
    loading: props.loading,
    ignoresStrayTaps: true,
    style: [styles.addToBagButton, props.style],
    // TypeScript does not check the names of spread props by itself.
  } satisfies ComponentProps<typeof CTAButton>;
  if (buttonType === UNAVAILABLE_UNNOTIFIED)
    return <CTAButton {...shared} preset={CTAButtonPreset.primary} onDebouncedPress={props.notifyMe} />;
  if (buttonType === UNAVIALBLE_NOTIFIED) return <CTAButton {...shared} preset={CTAButtonPreset.secondary} />;
  return (
    <CTAButton
      {...shared}
      preset={disabled ? CTAButtonPreset.inactive : CTAButtonPreset.primary}
      disabled={disabled}
      onDebouncedPress={props.addToCart}
      onDebouncedPressWhenDisabled={props.addToCartDisabled}
    />
  );
}

const styles = StyleSheet.create({ addToBagButton: { marginTop: 0, flexGrow: 1 } });
