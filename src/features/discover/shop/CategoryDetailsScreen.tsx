import { useEffect } from 'react';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { type ImageSourcePropType, ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import type { NavigationLink } from '@/records/content';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import {
  HeaderElementPresetCombo,
  ScreenTheme,
  ScreenWrapper,
  type StyledScreenProps,
  withScreenStyle,
} from '@/ui/screen';
import { getLinkKey, getTargetLabel, openLinkOrMenu } from './navigationLinks';

type Props = StyledScreenProps & {
  displayName: string;
  /** The picture of the link that opened this menu. */
  headerImage: ImageSourcePropType;
  links?: NavigationLink;
};

const hasPicture = (source: ImageSourcePropType) =>
  typeof source !== 'object' || !('uri' in source) || source.uri !== '';

/** The menu that a link on the shop tab opens. */
function CategoryDetails({ componentId, displayName, headerImage, links, updateScreenStyle }: Props) {
  useEffect(() => {
    const look = hasPicture(headerImage) ? { imageBackgroundSource: headerImage } : { theme: ScreenTheme.light };
    updateScreenStyle({ headerTitle: displayName, ...look });
  }, [displayName, headerImage, updateScreenStyle]);

  return (
    <ScreenWrapper>
      <ScrollView role="menu">
        {links?.child_links?.map((link, index) => (
          <MenuRow
            key={getLinkKey(link, index)}
            label={getTargetLabel(link)}
            onPress={() => openLinkOrMenu(componentId, link, headerImage)}
          />
        ))}
      </ScrollView>
    </ScreenWrapper>
  );
}

const MenuRow = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Touchable
    role="menuitem"
    aria-label={label}
    testID={format(automation.id.Search.Categories, { index: label })}
    style={styles.row}
    onPress={onPress}
  >
    <Text style={styles.label}>{label}</Text>
    <View style={styles.arrow}>
      <SvgRes.Arrow aria-hidden />
    </View>
  </Touchable>
);

export const CategoryDetailsScreen = withScreenStyle(CategoryDetails, {
  theme: ScreenTheme.dark,
  rightHeaderElements: HeaderElementPresetCombo.search,
  showSearchBar: false,
});

const styles = StyleSheet.create({
  row: {
    minHeight: 60,
    paddingVertical: 12,
    marginHorizontal: 20,
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: 1,
    borderBottomColor: palette.rulerGrey,
  },
  label: { ...typography.paragraphBold, flex: 1 },
  arrow: { width: 40, alignItems: 'center' },
});
