import type { ReactNode } from 'react';
import { fontFamily, palette } from '@/design/theme';
import type { ScreenProps } from '@/platform/navigation';
import { FadeInImage, type ImageSourcePropType, ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import type { NavigationLink } from '@/records/content';
import { automation, format } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { getPictureUrl } from '../content/media';
import { getLinkKey, getLinkLabel, openLinkOrMenu } from './navigationLinks';
import { getScrambledImage } from './scrambledImage';

type Props = ScreenProps & {
  navItems: NavigationLink[];
  /** Position of the department that contains these links. */
  navigationNumber: number;
  /** One picture behind all rows. If false, each row has its own picture. */
  bgImage: { uri: string } | false;
  header?: ReactNode;
  footer?: ReactNode;
};

/** The categories of a department. Each is a wide picture with a name on it. */
export const L2Nav = ({ componentId, navItems, navigationNumber, bgImage, header, footer }: Props) => (
  <ScrollView style={styles.page}>
    {header}
    <View role="menu">
      {bgImage && <Backdrop source={bgImage} />}
      {navItems.map((item, index) => (
        <CategoryItem
          key={getLinkKey(item, index)}
          componentId={componentId}
          item={item}
          picture={
            item.image_aem?.imageBaseUrl
              ? { uri: getPictureUrl(item.image_aem.imageBaseUrl) }
              : getScrambledImage(index, navigationNumber)
          }
          shouldRenderImage={!bgImage}
        />
      ))}
    </View>
    {footer}
  </ScrollView>
);

const Backdrop = ({ source }: { source: ImageSourcePropType }) => (
  <>
    <FadeInImage
      source={source}
      resizeMode="cover"
      accessible={false}
      accessibilityIgnoresInvertColors
      style={styles.fill}
    />
    <View style={[styles.fill, styles.shade]} />
  </>
);

type ItemProps = ScreenProps & { item: NavigationLink; picture: ImageSourcePropType; shouldRenderImage: boolean };

function CategoryItem({ componentId, item, picture, shouldRenderImage }: ItemProps) {
  const label = getLinkLabel(item);
  return (
    <>
      <Touchable
        role="menuitem"
        aria-label={label}
        testID={format(automation.id.Search.MenuCategoryVKA, { index: label.replace(/\s/g, '') })}
        style={[styles.row, shouldRenderImage && styles.ground]}
        onPress={() => openLinkOrMenu(componentId, item, picture)}
      >
        {shouldRenderImage && <Backdrop source={picture} />}
        <Text style={styles.label}>{label}</Text>
      </Touchable>
      <View style={styles.divider} />
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  fill: { ...StyleSheet.absoluteFill, width: '100%', height: '100%' },
  /** Keeps the white text readable on any picture. */
  shade: { backgroundColor: palette.black, opacity: 0.25 },
  row: { minHeight: 100, paddingVertical: 12, justifyContent: 'center', overflow: 'hidden' },
  /** Visible until the picture is loaded. */
  ground: { backgroundColor: palette.accessibleGrey },
  divider: { height: 10, backgroundColor: palette.white },
  label: {
    paddingHorizontal: 20,
    fontFamily: fontFamily.interstateBold,
    fontWeight: '900',
    fontSize: 28,
    letterSpacing: 2,
    textTransform: 'uppercase',
    textAlign: 'center',
    textShadowColor: palette.shadow,
    textShadowOffset: { width: 2, height: 4 },
    textShadowRadius: 4,
    color: palette.white,
  },
});
