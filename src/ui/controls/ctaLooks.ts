import { fontFamily, palette, typography } from '@/design/theme';
import { StyleSheet, type TextStyle, type ViewStyle } from '@/platform/ui';

const { activityIndicatorGrey, black, blue, grey, rulerGrey, transparent, white } = palette;

export const CTAButtonPreset = {
  inactive: 0,
  paypal: 1,
  primary: 2,
  transparent: 3,
  secondary: 4,
  secondaryNoBorder: 5,
  outlineDark: 6,
  outlineLight: 7,
  applePayDark: 8,
  applePayLight: 9,
  applePayInactive: 10,
  borderButtonLight: 11,
  gpayDark: 12,
  disabled: 13,
} as const;
export type CTAButtonPreset = (typeof CTAButtonPreset)[keyof typeof CTAButtonPreset];

export const CTAButtonStyles = StyleSheet.create({
  button: {
    minHeight: 48,
    paddingVertical: 8,
    paddingHorizontal: 8,
    borderRadius: 0,
    borderWidth: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  textColumn: { flexShrink: 1 },
  title: { ...typography.header4, textAlign: 'center' },
  transparentButtonText: { ...typography.header4, color: black },
  resizeIcon: { height: 40, resizeMode: 'contain' },
  socialButtonImgStyle: { width: 30, height: 30, marginLeft: 5 },
  rightPicture: { width: 30, height: 30, marginLeft: 4 },
  background: { position: 'absolute', width: '100%', height: '100%' },
});

type ButtonLook = {
  button: ViewStyle;
  title: TextStyle;
  maxFontScale?: number;
  secondTitle?: TextStyle;
  spinner: string;
};

const createPlainLook = (
  background: string,
  border: string,
  text: string,
  spinner: string = activityIndicatorGrey,
): ButtonLook => ({
  button: { backgroundColor: background, borderColor: border },
  title: { color: text },
  spinner,
});

/** Wallet providers prescribe the text style of their buttons. */
const createWalletLook = (background: string, border: string, text: string): ButtonLook => ({
  button: { backgroundColor: background, borderColor: border },
  title: {
    fontFamily: fontFamily.sfprotextSemiBold,
    fontSize: 20,
    letterSpacing: 0.38,
    lineHeight: 24,
    color: text,
  },
  // The text does not grow with the phone's font size, because the logo beside it does not grow either.
  maxFontScale: 1,
  secondTitle: {
    fontFamily: fontFamily.sfprodisplaySemiBold,
    fontSize: 23,
    letterSpacing: 0.38,
    lineHeight: 24,
    color: text,
  },
  spinner: activityIndicatorGrey,
});

export const buttonLooks: Record<CTAButtonPreset, ButtonLook> = {
  [CTAButtonPreset.inactive]: createPlainLook(grey, grey, white, white),
  [CTAButtonPreset.paypal]: createPlainLook(white, blue, blue),
  [CTAButtonPreset.primary]: createPlainLook(transparent, transparent, white, white),
  [CTAButtonPreset.transparent]: createPlainLook(transparent, transparent, white, white),
  [CTAButtonPreset.secondary]: createPlainLook(white, blue, blue),
  [CTAButtonPreset.secondaryNoBorder]: createPlainLook(white, white, blue),
  [CTAButtonPreset.outlineDark]: createPlainLook(transparent, white, white, white),
  [CTAButtonPreset.outlineLight]: createPlainLook(transparent, black, black),
  [CTAButtonPreset.applePayDark]: createWalletLook(blue, blue, white),
  [CTAButtonPreset.applePayLight]: createWalletLook(white, blue, blue),
  [CTAButtonPreset.applePayInactive]: createWalletLook(grey, grey, white),
  [CTAButtonPreset.borderButtonLight]: createPlainLook(white, black, black),
  [CTAButtonPreset.gpayDark]: createWalletLook(black, black, white),
  [CTAButtonPreset.disabled]: createPlainLook(rulerGrey, rulerGrey, grey),
};

/**
 * Returns the look to use. Disabled buttons look inactive, except PayPal's and the light Apple Pay button, which keep
 * their look.
 */
export function getEffectivePreset(preset: CTAButtonPreset | undefined, disabled: boolean) {
  if (!disabled || preset === CTAButtonPreset.applePayLight || preset === CTAButtonPreset.paypal) return preset;
  return preset === CTAButtonPreset.applePayDark ? CTAButtonPreset.applePayInactive : CTAButtonPreset.inactive;
}
