import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';

const { PurchaseHistoryRetail: texts } = trKeys;
const testIds = automation.id.PurchaseHistory;

const tabs = [
  { name: 'online', label: texts.ONLINE, id: testIds.Online },
  { name: 'inStore', label: texts.IN_STORE, id: testIds.InStore },
] as const;
export type Tab = (typeof tabs)[number]['name'];

export function PurchaseHistoryTabs({ selected, select }: { selected: Tab; select: (tab: Tab) => void }) {
  const tr = useTr();
  return (
    <View role="tablist" style={styles.bar}>
      {tabs.map(({ name, label, id }) => (
        <Touchable
          key={name}
          role="tab"
          aria-selected={name === selected}
          testID={id}
          style={styles.tab}
          onPress={() => select(name)}
        >
          <Text testID={id} style={[typography.header4, name === selected && styles.selected]}>
            {tr.string(label)}
          </Text>
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', justifyContent: 'center', backgroundColor: palette.skeletonGrey },
  tab: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 16 },
  selected: { textDecorationLine: 'underline' },
});
