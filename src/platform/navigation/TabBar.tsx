import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { selectTab } from './navigation';
import { mergeOptions } from './options';
import type { ScreenStack } from './state';
import type { Options } from './types';

type Tab = NonNullable<Options['bottomTab']>;
type Props = { stacks: readonly ScreenStack[]; selected: number; options: NonNullable<Options['bottomTabs']> };

export function TabBar({ stacks, selected, options }: Props) {
  const { bottom } = useSafeAreaInsets();
  const { titleDisplayMode = 'alwaysShow' } = options;
  return (
    <View role="tablist" style={[styles.bar, { paddingBottom: bottom }]}>
      {stacks.map((stack, at) => {
        const isSelected = at === selected;
        const hasTitle = titleDisplayMode === 'alwaysShow' || (titleDisplayMode === 'showWhenActive' && isSelected);
        return (
          <TabButton
            key={stack.key}
            // The tab's own options, such as its badge, override those of its first screen. So they stay when that
            // screen is replaced.
            tab={mergeOptions(stack.screens[0]?.options, stack.options).bottomTab ?? {}}
            isSelected={isSelected}
            hasTitle={hasTitle}
            onPress={() => selectTab(at, { byUser: true })}
          />
        );
      })}
    </View>
  );
}

type ButtonProps = { tab: Tab; isSelected: boolean; hasTitle: boolean; onPress: () => void };

function TabButton({ tab, isSelected, hasTitle, onPress }: ButtonProps) {
  const { iconColor = '#707070', selectedIconColor = '#333333', textColor = iconColor } = tab;
  const { selectedTextColor = selectedIconColor, fontFamily, fontSize = 12, badge, badgeColor = '#C41230' } = tab;
  const icon = (isSelected && tab.selectedIcon) || tab.icon;
  return (
    <Pressable
      role="tab"
      aria-selected={isSelected}
      aria-label={badge ? `${tab.text}, ${badge}` : tab.text}
      testID={tab.testID}
      style={styles.tab}
      onPress={onPress}
    >
      <View>
        {icon && <Image source={icon} tintColor={isSelected ? selectedIconColor : iconColor} style={styles.icon} />}
        {Boolean(badge) && (
          <View style={[styles.badge, { backgroundColor: badgeColor }]}>
            <Text allowFontScaling={false} style={styles.badgeText}>
              {badge}
            </Text>
          </View>
        )}
      </View>
      {(hasTitle || !icon) && (
        <Text numberOfLines={1} style={{ fontFamily, fontSize, color: isSelected ? selectedTextColor : textColor }}>
          {tab.text}
        </Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    backgroundColor: '#FFFFFF',
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: '#D9D9D9',
  },
  tab: { flexGrow: 1, flexBasis: 0, height: 56, alignItems: 'center', justifyContent: 'center', gap: 2 },
  icon: { width: 26, height: 26, resizeMode: 'contain' },
  badge: {
    position: 'absolute',
    top: -5,
    left: 15,
    minWidth: 18,
    height: 18,
    paddingHorizontal: 4,
    borderRadius: 9,
    alignItems: 'center',
    justifyContent: 'center',
  },
  badgeText: { fontSize: 11, fontWeight: '700', color: '#FFFFFF' },
});
