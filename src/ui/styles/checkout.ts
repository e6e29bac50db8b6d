import { palette, typography } from '@/design/theme';
import { PixelRatio, StyleSheet } from '@/platform/ui';

const rowStyle = { flexDirection: 'row', alignItems: 'center' } as const;

const sectionRowStyle = {
  ...rowStyle,
  flexWrap: 'wrap',
  justifyContent: 'space-between',
  paddingVertical: 10,
  paddingLeft: 24,
  paddingRight: 12,
} as const;

const columnStyle = { flexGrow: 1, flexShrink: 1, flexBasis: 120 * PixelRatio.getFontScale() };

export const CheckoutStyles = StyleSheet.create({
  title: { ...typography.header4, textAlign: 'center' },
  itemCount: { ...typography.meta, textAlign: 'center' },
  scrollView: { maxHeight: '100%', marginBottom: 16 },
  content: { paddingHorizontal: 24 },
  zeroTopPadding: { paddingTop: 0 },
  cTAContainer: { paddingHorizontal: 24, paddingVertical: 24, gap: 16 },
  lineBreak16: { marginTop: 16 },
  lineBreak32: { marginTop: 32 },
  lineBreak40: { marginTop: 40 },

  basicCenteredRow: rowStyle,
  sectionRow: sectionRowStyle,
  sectionRowDisabled: { ...sectionRowStyle, opacity: 0.5 },
  // Moves below the title if long words or a large font need the space.
  sectionRight: {
    ...rowStyle,
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 130 * PixelRatio.getFontScale(),
    justifyContent: 'flex-end',
  },
  sectionRightText: { ...typography.meta, flexShrink: 1, textAlign: 'right' },
  /** An error below one column does not move the other. With a large font, the second column moves below the first. */
  twoColumns: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 30, alignItems: 'flex-start' },
  twoColumnsLeft: columnStyle,
  twoColumnsRight: columnStyle,

  textPrimary: typography.metaBold,
  textSecondary: typography.meta,
  /** For text after an icon in the same line. */
  textBesideLogo: { ...typography.meta, flexShrink: 1 },
  textSecondaryWithMargin: { ...typography.meta, marginHorizontal: 12 },
  textNotice: typography.formNotice,
  textNoticeSpaceTop: { ...typography.formNotice, marginTop: 16, marginBottom: 8 },
  error: { ...typography.meta, color: palette.red, marginBottom: 8 },
  checkoutWarningContainer: {
    alignItems: 'center',
    padding: 12,
    backgroundColor: 'rgb(252, 248, 227)',
    borderWidth: 1,
    borderColor: 'rgb(242, 226, 125)',
  },

  addressingLeftPadding: { paddingLeft: 10 },
  addAddressState: { flex: 1 },
  autoCompleteRowTextMain: typography.metaBold,
  radioBoxWithAction: { ...rowStyle, justifyContent: 'space-between' },
  radioBoxDefaultTag: { ...typography.meta, color: palette.grey, position: 'absolute', top: -20 },
  radioBoxDefaultTagOffset: { marginTop: 20 },
  ineligibleDelivery: { ...typography.meta, color: palette.darkRed, width: '60%', textAlign: 'right' },

  paymentMethodLogo: { width: 44, height: 31, borderWidth: 0.5, borderColor: palette.black, borderRadius: 3 },
  paymentSvgIcon: { width: 45, height: 45 },
  gpayCTA: { width: 60, height: 24 },
  payPalImage: { height: 15 },
  newPaymentOption: { minHeight: 48, borderRadius: 0, borderWidth: 1, borderColor: palette.black },
  cardImageError: { borderBottomColor: palette.red },
  afterPay: { width: '100%', height: 400 },
  afterPayError: { ...typography.meta, fontSize: 12, color: '#C4132F', textAlign: 'center' },
  afterPaySubText: { ...typography.meta, marginHorizontal: 12, color: '#6E6E6E' },
  venmoText: { ...typography.meta, flexShrink: 1, marginHorizontal: 8 },
  giftWrapContainer: { height: 333 },
  giftWrapImage: { width: '100%', height: '100%' },
});
