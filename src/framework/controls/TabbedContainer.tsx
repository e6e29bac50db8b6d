import { type ReactNode, useState } from 'react';
import { keyboardPressProps, type StyleProp, StyleSheet, TouchableOpacity, View, type ViewStyle } from '@/platform/ui';

type Tab = { tab: ReactNode; activeTab: ReactNode; renderContent: () => ReactNode };
type Props = {
  tabs: Tab[];
  initialIndex?: number;
  style?: StyleProp<ViewStyle>;
  tabContainerStyle?: StyleProp<ViewStyle>;
  tabTouchableStyle?: StyleProp<ViewStyle>;
};

export function TabbedContainer({ tabs, initialIndex = 0, ...looks }: Props) {
  const [selected, setSelected] = useState(initialIndex);
  return (
    <View style={looks.style}>
      <View role="tablist" style={[styles.row, looks.tabContainerStyle]}>
        {tabs.map(({ tab, activeTab }, at) => (
          <TouchableOpacity
            // biome-ignore lint/suspicious/noArrayIndexKey: the tabs have no other id
            key={at}
            role="tab"
            aria-selected={at === selected}
            onPress={() => setSelected(at)}
            {...keyboardPressProps(() => setSelected(at))}
            style={[styles.tab, looks.tabTouchableStyle]}
          >
            {at === selected ? activeTab : tab}
          </TouchableOpacity>
        ))}
      </View>
      {tabs[selected]?.renderContent()}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row' }, tab: { flex: 1 } });
