import { useEffect, useRef } from 'react';
import { createAndLogVellsError } from '@/core/errors';
import { fontFamily, palette, typography } from '@/design/theme';
import {
  FlatList,
  type FlatListInstance,
  StyleSheet,
  selectedProps,
  Text,
  useWindowDimensions,
  View,
} from '@/platform/ui';
import type { NavigationLink } from '@/records/content';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { getLinkKey, isThreeNavigationalItems } from './navigationLinks';

type Props = { navLink: NavigationLink[]; selectedL1Index?: number; onCategoryPress: (index: number) => void };

/** Scrolls a department to the start of the bar. The previous department stays partly visible. */
function scrollToStart(list: FlatListInstance | null, index: number) {
  try {
    list?.scrollToIndex({ index, viewOffset: index ? 50 : 0 });
  } catch (error) {
    createAndLogVellsError({ error, devNote: 'Error setting the L1 OverFlow Navbar scroll on load.' });
  }
}

/**
 * The bar with the departments. Three departments share the width of the bar. With any other number, the bar can
 * scroll.
 */
export function OverFlowOfItemsTopNavigationBar({ navLink, selectedL1Index, onCategoryPress }: Props) {
  const { width } = useWindowDimensions();
  const list = useRef<FlatListInstance>(null);

  // Waits until the bar has its final width, and then scrolls to the selected department.
  useEffect(() => {
    if (selectedL1Index === undefined || !navLink[selectedL1Index]) return;
    const timer = setTimeout(() => scrollToStart(list.current, selectedL1Index), 500);
    return () => clearTimeout(timer);
  }, [navLink, selectedL1Index]);

  const draw = (link: NavigationLink, index: number) => (
    <DepartmentButton
      key={getLinkKey(link, index)}
      label={link.link_text ?? ''}
      minWidth={width / navLink.length}
      isSelected={index === selectedL1Index}
      onPress={() => onCategoryPress(index)}
    />
  );
  if (isThreeNavigationalItems(navLink))
    return (
      <View role="menu" style={[styles.bar, styles.fixed]}>
        {navLink.map(draw)}
      </View>
    );
  return (
    <View role="menu" style={styles.bar}>
      <FlatList
        ref={list}
        horizontal
        data={navLink}
        extraData={selectedL1Index}
        keyExtractor={getLinkKey}
        renderItem={({ item, index }) => draw(item, index)}
        initialNumToRender={navLink.length}
        showsHorizontalScrollIndicator={false}
        snapToAlignment="start"
        onScrollToIndexFailed={({ index }) => setTimeout(() => list.current?.scrollToIndex({ index }), 500)}
      />
    </View>
  );
}

type ItemProps = { label: string; minWidth: number; isSelected: boolean; onPress: () => void };

const DepartmentButton = ({ label, minWidth, isSelected, onPress }: ItemProps) => (
  <Touchable
    role="menuitem"
    aria-label={label}
    {...selectedProps(isSelected)}
    testID={format(automation.id.Search.Categories, { index: label })}
    style={[styles.item, { minWidth }]}
    onPress={onPress}
  >
    <View style={[styles.line, isSelected && styles.selectedLine]}>
      <Text style={[styles.label, isSelected && styles.selectedLabel]}>{label}</Text>
    </View>
  </Touchable>
);

const styles = StyleSheet.create({
  bar: { minHeight: 48, borderBottomWidth: 1, borderBottomColor: palette.rulerGrey, backgroundColor: palette.white },
  fixed: { flexDirection: 'row', justifyContent: 'center' },
  item: { minHeight: 48, alignItems: 'center', paddingHorizontal: 10 },
  line: { minHeight: 48, justifyContent: 'center', borderBottomWidth: 2, borderBottomColor: palette.transparent },
  selectedLine: { borderBottomColor: palette.black },
  label: { ...typography.header3, fontFamily: fontFamily.interstate, fontWeight: '400', textTransform: 'uppercase' },
  selectedLabel: { fontFamily: typography.header3.fontFamily, fontWeight: 'bold' },
});
