import { getCurrencyForLoyaltyZone, normalizeCurrencyValue } from '@/commerce/currency';
import { fontFamily, palette, typography } from '@/design/theme';
import { isVka } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';

const texts = trKeys.DeliveryInfo;

const deliveryMethods = [
  { id: 1, method: 'Ground', rates: '7.95', estimate: '3-6 business days*' },
  { id: 2, method: '2-Day', rates: '25.00', estimate: '2 business days*' },
  { id: 3, method: 'Overnight', rates: '32.00', estimate: '1 business days*' },
];

const infoSections = [
  [texts.ADDITIONAL_INFO_TITLE, texts.ADDITIONAL_INFO_CONTENT],
  [texts.DIFFERENT_ADDRESSES_TITLE, texts.DIFFERENT_ADDRESSES_CONTENT],
  [texts.ORDER_PROCESSING_TIME_TITLE, texts.ORDER_PROCESSING_TIME_CONTENT],
  [texts.DELIVERY_PROBLEMS_TITLE, texts.DELIVERY_PROBLEMS_CONTENT],
] as const;

type Props = StyledScreenProps & { LoyaltyZoneCode?: string };

/** What shipping costs, and how long it takes. */
function Screen({ LoyaltyZoneCode = '' }: Props) {
  const tr = useTr();
  const rateOf = (rates: string) =>
    isVka ? `$${rates}` : normalizeCurrencyValue(LoyaltyZoneCode, getCurrencyForLoyaltyZone(LoyaltyZoneCode), rates);
  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={styles.page}>
        <Text role="heading" style={styles.title}>
          {tr.string(texts.SHIPPING_COSTS).toUpperCase()}
        </Text>
        <Text style={styles.text}>{tr.string(texts.OFFER_OPTIONS)}</Text>
        <View>
          <View style={styles.row}>
            {[texts.DELIVERY_METHOD, texts.RATES, texts.ESTIMATED_DELIVERY].map((key) => (
              <Text key={key} style={styles.head}>
                {tr.string(key)}
              </Text>
            ))}
          </View>
          {deliveryMethods.map(({ id, method, rates, estimate }) => (
            <View key={id} accessible style={[styles.row, id % 2 === 1 && styles.grey]}>
              {[method, rateOf(rates), estimate].map((cell) => (
                <Text key={cell} style={styles.cell}>
                  {cell}
                </Text>
              ))}
            </View>
          ))}
        </View>
        {[texts.OPTION_DETAIL_1, texts.OPTION_DETAIL_2, texts.OPTION_DETAIL_3].map((key) => (
          <Text key={key} style={styles.note}>
            {tr.string(key)}
          </Text>
        ))}
        {infoSections.map(([title, content]) => (
          <View key={title} style={styles.block}>
            <Text role="heading" style={styles.title}>
              {tr.string(title)}
            </Text>
            <Text style={styles.text}>{tr.string(content)}</Text>
          </View>
        ))}
      </ScrollView>
    </ScreenWrapper>
  );
}

export const DeliveryMoreInfoScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: texts.DELIVERY_INFORMATION,
});

const smallTextStyle = { fontFamily: fontFamily.arial, fontSize: 12 };

const styles = StyleSheet.create({
  page: { padding: 24, gap: 16 },
  title: { fontFamily: fontFamily.interstateBold, fontSize: 12 },
  text: { ...typography.paragraph, fontSize: 16 },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: 8, padding: 12 },
  grey: { backgroundColor: palette.alabasterGrey },
  head: { ...smallTextStyle, fontFamily: fontFamily.arialBold, flex: 1, maxWidth: 88 },
  cell: { ...smallTextStyle, flex: 1, maxWidth: 88 },
  note: smallTextStyle,
  block: { gap: 8, paddingTop: 16, borderTopWidth: 1, borderTopColor: palette.skeletonGrey },
});
