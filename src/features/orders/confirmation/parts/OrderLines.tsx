import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import type { CartEntry } from '@/records/cart';
import { automation, format } from '@/ui/automation';

const testIds = automation.id.OrderConfirmationDetails;
const texts = trKeys.Bag;

function OrderLine({ entry: { product, quantity, totalPrice }, index }: { entry: CartEntry; index: number }) {
  const tr = useTr();
  const size = product.baseOptions?.[0]?.selected?.displaySizeDescription;
  return (
    <View style={styles.line}>
      <Image
        source={{ uri: product.images?.[0]?.url ?? '' }}
        resizeMode="contain"
        accessible={false}
        style={styles.picture}
        testID={format(testIds.ProductImage, { index })}
      />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={typography.header4} testID={format(testIds.ProductName, { index })}>
          {product.name}
        </Text>
        {Boolean(product.colorName) && (
          <Text style={styles.detail} testID={format(testIds.ProductColor, { index })}>
            {`${tr.withColon(tr.string(texts.COLOR))} ${product.colorName}`}
          </Text>
        )}
        {Boolean(size) && (
          <Text style={styles.detail} testID={format(testIds.ProductSize, { index })}>
            {`${tr.withColon(tr.string(texts.SIZE))} ${size}`}
          </Text>
        )}
        <Text style={styles.detail} testID={format(testIds.ProductQty, { index })}>
          {`${tr.string(texts.QTY)} ${quantity}`}
        </Text>
        <Text style={typography.metaBold} testID={format(testIds.ProductSubTotal, { index })}>
          {totalPrice?.formattedValue}
        </Text>
      </View>
    </View>
  );
}

export const OrderLines = ({ entries }: { entries: CartEntry[] }) =>
  entries.map((entry, index) => <OrderLine key={entry.entryNumber} entry={entry} index={index} />);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  // Square, like the pictures of products in a bag.
  picture: { width: 120, height: 120, backgroundColor: palette.lightGrey },
  texts: { flex: 1, gap: 4 },
  detail: { ...typography.meta, color: palette.grey },
});
