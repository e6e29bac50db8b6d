import isNil from 'lodash/isNil';
import omitBy from 'lodash/omitBy';
import {
  generateDimensionalStyles,
  generateFlexStyles,
  generateSpacingStyles as generateStyles,
} from '@/design/lapis/styles/generators';
import type { DimensionProps, FlexProps, SpacingProps } from '@/design/lapis/styles/props';
import type { Theme } from '@/design/lapis/theme/vellsTheme';
import { fontFamily, palette } from '@/design/theme';
import { device } from '@/platform/device';
import { StyleSheet } from '@/platform/ui';

type BoxProps = DimensionProps & FlexProps & SpacingProps;
type ThemeWithSpacing = Pick<Theme, 'spacing'>;

/**
 * Converts spacing props to styles. A value is a number of points, or the name of a distance in the theme, such as
 * "md". Missing values are left out.
 */
export const generateSpacingStyles = (props: SpacingProps, { spacing }: ThemeWithSpacing) =>
  generateStyles(omitBy(props, isNil), spacing);

/** @public */
export const getFeedStyle = (theme: ThemeWithSpacing, props: BoxProps) =>
  StyleSheet.create({
    container: {
      ...generateDimensionalStyles(props),
      ...generateFlexStyles(props),
      ...generateSpacingStyles(props, theme),
    },
    header: { paddingTop: device.os === 'ios' ? 100 : 125 },
  });

/** @public */
export const getCarouselStyle = (theme: ThemeWithSpacing, props: BoxProps = {}) =>
  StyleSheet.create({
    carousel: {
      ...generateFlexStyles(props),
      ...generateDimensionalStyles(props),
      ...generateSpacingStyles(props, theme),
    },
  });

export const HeadlineStyles = StyleSheet.create({
  headlineCardTitle: {
    fontFamily: fontFamily.interstateBold,
    fontSize: 27,
    fontWeight: 'bold',
    lineHeight: 30,
    // Keeps the dots of an Ü visible, which would be cut off above the text box.
    paddingTop: 6,
    marginTop: -6,
    letterSpacing: 1.5,
    textTransform: 'uppercase',
    color: palette.white,
  },
});

/** @public */
export const DiscoverMediaStyles = StyleSheet.create({ videoChildren: { position: 'absolute' } });

export const NonDynamicFeedStyles = StyleSheet.create({
  SECloseButtonContainer: {
    width: 50,
    height: 50,
    marginHorizontal: 20,
    marginVertical: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: palette.black,
    backgroundColor: palette.white,
  },
});
