import type { ComponentProps } from 'react';
import { normalizeCurrencyValue } from '@/commerce/currency';
import { isGoldLoopGlobal } from '@/core/featureFlags';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { type Texts, trKeys, useTr } from '@/i18n';
import { dates } from '@/platform/text';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { BaseStore } from '@/records/baseStore';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { BackgroundBarcodeCard } from './BackgroundBarcodeCard';

const { LoyaltyTab, VoucherComponent: ids } = automation.id;
const texts = trKeys.RedeemVoucher;

type Currency = Partial<BaseStore['defaultCurrency']>;

export type VoucherItem = {
  VoucherID?: string;
  FaceValue: number;
  /** For example "03/05/2027 11:59:00 PM", with the month first. */
  ExpirationDateVoucher?: string;
};

type Props = Omit<ComponentProps<typeof BackgroundBarcodeCard>, 'label' | 'children'> & {
  firstName?: string;
  lastName?: string;
  item?: VoucherItem;
  currency?: Currency;
  minimumSpend?: number;
  showExpireDate?: boolean;
  studentDiscount?: { validCountry: string; graduationYear: string | number };
  /** The member's number, if this card is not a voucher. */
  id?: string;
  showID?: boolean;
  ctaText?: string;
  onCTAPress?: () => void;
};

export const formatVoucherValue = ({ isocode = '', symbol = '' }: Currency = {}, amount: number | string = '') =>
  normalizeCurrencyValue(isocode, symbol, amount);

export const formatVoucherExpiry = (date?: string) =>
  (date && dates.parse(date, 'MM/DD/YYYY hh:mm:ss A')?.format('DD.MM.YY')) || '';

/** Returns the lines of text on a voucher. */
function getVoucherLines({ item, currency, minimumSpend, showExpireDate, studentDiscount }: Props, tr: Texts) {
  if (!item) return [];
  if (studentDiscount)
    return [
      { text: `${item.FaceValue}%`, testID: ids.VoucherValue },
      { text: tr.string(texts.VALID_IN_THE) + studentDiscount.validCountry },
      { text: tr.string(texts.GRADUATION_YEAR) + studentDiscount.graduationYear },
    ];
  const { VoucherID: index = 'NA', ExpirationDateVoucher } = item;
  return [
    { text: formatVoucherValue(currency, item.FaceValue), testID: ids.VoucherValue },
    { text: tr.string(texts.IN_STORE_PURCHASE_ONLY), testID: ids.VoucherDisclaimer },
    ...(minimumSpend
      ? [
          {
            text: tr.string(texts.MINIMUM_SPEND) + formatVoucherValue(currency, minimumSpend),
            testID: ids.VoucherMinimumSpend,
          },
        ]
      : []),
    ...(showExpireDate
      ? [
          {
            text: tr.string(texts.EXPIRES) + formatVoucherExpiry(ExpirationDateVoucher),
            testID: format(LoyaltyTab.VoucherExpiryDate, { index }),
          },
        ]
      : []),
  ];
}

/** A card for the till: the member's card or a voucher. */
export function Voucher(props: Props) {
  const tr = useTr();
  const isGlobal = useAppSelector(isGoldLoopGlobal);
  const { firstName = '', lastName = '', item, id = '', showID, memberCode, ctaText, automationId } = props;
  const number = item?.VoucherID ?? id;

  if (isGlobal && memberCode) {
    const code = memberCode.value && tr.string(texts.MEMBER_ID) + [...memberCode.value].join(' ');
    return (
      <BackgroundBarcodeCard {...props} label={[`${firstName} ${lastName}`, code].filter(Boolean).join(', ')}>
        <View style={styles.identity} testID={ids.VoucherConsumerInfo}>
          <SvgRes.VellsGoldLoopLogo aria-hidden color={palette.white} testID={ids.VoucherGoldLoopLogo} />
          <View style={memberCode.kind === 'EMAIL' && styles.besideCode}>
            <Text numberOfLines={1} adjustsFontSizeToFit style={styles.name} testID={ids.VoucherConsumerFirstName}>
              {firstName}
            </Text>
            <Text numberOfLines={1} adjustsFontSizeToFit style={styles.name} testID={ids.VoucherConsumerLastName}>
              {lastName}
            </Text>
          </View>
          <Text
            // Limits the size of the text, because the code beside it does not grow, and an e-mail address cannot wrap.
            maxFontSizeMultiplier={1.4}
            style={[styles.number, memberCode.kind === 'EMAIL' && styles.besideCode]}
          >
            {Boolean(code) && tr.string(texts.MEMBER_ID)}
            <Text testID={ids.VoucherConsumerID}>{memberCode.value.slice(0, 25)}</Text>
          </Text>
        </View>
      </BackgroundBarcodeCard>
    );
  }

  const [value, ...conditions] = getVoucherLines(props, tr);
  const numberLine = showID && number ? tr.string(texts.ID) + number : '';
  return (
    <BackgroundBarcodeCard
      {...props}
      label={[value, ...conditions, { text: numberLine }].flatMap((line) => line?.text || []).join(', ')}
    >
      <View style={styles.voucher}>
        <View style={styles.middle}>
          {value && (
            <Text style={styles.value} testID={value.testID}>
              {value.text}
            </Text>
          )}
          {conditions.map(({ text, testID }) => (
            <Text key={text} style={styles.line} testID={testID}>
              {text}
            </Text>
          ))}
          {Boolean(ctaText) && (
            <CTAButton
              preset={CTAButtonPreset.outlineDark}
              title={ctaText ?? ''}
              automationId={automationId}
              onDebouncedPress={props.onCTAPress}
            />
          )}
        </View>
        {Boolean(numberLine) && (
          <Text style={styles.line} testID={ids.VoucherId}>
            {numberLine}
          </Text>
        )}
      </View>
    </BackgroundBarcodeCard>
  );
}

const whiteText = { color: palette.white } as const;

const styles = StyleSheet.create({
  // The small bottom padding leaves room for a member number in two lines below the golden lines of the background
  // image.
  identity: { flex: 1, justifyContent: 'space-between', padding: 20, paddingBottom: 7 },
  name: {
    ...typography.header2,
    ...whiteText,
    fontSize: 25,
    lineHeight: 30,
    // Keeps the dots of an Ü visible, which would be cut off above the text box.
    paddingTop: 4,
    marginTop: -4,
    textTransform: 'uppercase',
  },
  number: { ...typography.meta, ...whiteText, letterSpacing: 0 },
  besideCode: { marginRight: 100 },
  voucher: {
    flex: 1,
    paddingHorizontal: 24,
    paddingBottom: 24,
    // Darkens the background image, because small white text is unreadable on its light parts.
    backgroundColor: palette.translucentBlack,
  },
  middle: { flexGrow: 1, justifyContent: 'center' },
  value: { ...typography.amountCard, lineHeight: 64 },
  line: typography.light,
});
