import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, useWindowDimensions, View } from '@/platform/ui';
import { Barcode, useFullBrightness } from '@/ui/barcode';
import { ScreenTheme, type StyledScreenProps, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { formatOrderNumber } from '../model/texts';

const { Order } = trKeys;
/** The barcode was designed for a screen of this height. On other screens, it is larger or smaller in proportion. */
const designedScreenHeight = 896;

type Props = StyledScreenProps & { orderNumber?: string };

/**
 * Shows the order number as a barcode that the store can scan. The barcode is turned by 90 degrees to use the longer
 * side of the screen.
 */
function PickupCode({ orderNumber: number = '' }: Props) {
  const tr = useTr();
  const { height, width } = useWindowDimensions();
  useFullBrightness('Error fetching current brightness');
  // The header is not turned together with the barcode, so its height is subtracted.
  const length = height - 140;
  return (
    <View style={styles.page}>
      <View style={[styles.turned, { width: length, height: width }]}>
        <Text role="heading" style={typography.header2}>
          {formatOrderNumber(tr, number)}
        </Text>
        <View style={styles.box}>
          <Barcode
            value={number}
            moduleWidth={(height * 6) / designedScreenHeight}
            height={(height * 80) / designedScreenHeight}
            maxWidth={length - 2 * 36}
          />
        </View>
        <Text style={styles.text}>{tr.string(Order.PRESET_BARCODE)}</Text>
      </View>
    </View>
  );
}

export const OrderHistoryBarcodeScreen = withScreenStyle(withScreenWrapper(PickupCode), {
  theme: ScreenTheme.light,
  headerTitleScreen: Order.SCAN_FOR_STORE_PICKUP,
});

const styles = StyleSheet.create({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: palette.skeletonGrey,
  },
  turned: { alignItems: 'center', justifyContent: 'center', gap: 16, transform: [{ rotate: '90deg' }] },
  box: {
    paddingHorizontal: 16,
    paddingVertical: 16,
    borderWidth: 0.5,
    borderRadius: 10,
    borderColor: palette.mediumGrey,
    backgroundColor: palette.white,
  },
  text: { ...typography.meta, textAlign: 'center' },
});
