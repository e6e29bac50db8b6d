import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';

type Props = { category: string; storeName?: string; count: number };

/** Explains that the chosen store has none of the listed products, so they can only be shipped. */
export function ShipOnlyNotice({ category, storeName, count }: Props) {
  const tr = useTr();
  const { SHIP_ONLY_ITEMS, SHIP_ONLY_ITEMS_DESC } = trKeys.SHOP_THE_STORE;
  return (
    <View style={styles.notice}>
      <Text style={styles.text}>{tr.string(SHIP_ONLY_ITEMS_DESC, { category, storeName })}</Text>
      <View style={styles.row}>
        <Text style={styles.title}>{tr.string(SHIP_ONLY_ITEMS)} </Text>
        <Text
          style={styles.count}
          testID={automation.id.Search.TotalItemsCount}
          aria-label={tr.string(trKeys.ProductList.ITEMS, { quantity: count })}
        >
          ({count})
        </Text>
      </View>
    </View>
  );
}

const smallText = { ...typography.meta, fontSize: 12, lineHeight: 16 } as const;

const styles = StyleSheet.create({
  notice: { paddingHorizontal: 24, paddingVertical: 16, marginBottom: 40, backgroundColor: palette.greyBackground },
  text: { ...typography.meta, fontSize: 14, lineHeight: 20, color: palette.lightBlue },
  row: { flexDirection: 'row', marginTop: 16 },
  title: { ...smallText, fontWeight: 'bold' },
  count: { ...smallText, color: palette.grey },
});
