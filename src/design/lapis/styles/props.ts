import type { DimensionValue, ImageResizeMode, ImageSourcePropType, TextStyle, ViewStyle } from '@/platform/ui';
import type { Theme } from '../theme/vellsTheme';

/** Maps the name of a prop to the style key, or keys, that get its value. */
export type PropsMap = Record<string, string | string[]>;

const sideNames = { t: 'Top', r: 'Right', b: 'Bottom', l: 'Left', x: 'Horizontal', y: 'Vertical' };

const createSpacingMap = <Letter extends 'm' | 'p'>(letter: Letter, style: string) =>
  ({
    [letter]: style,
    ...Object.fromEntries(Object.entries(sideNames).map(([side, name]) => [letter + side, style + name])),
  }) as Record<Letter | `${Letter}${keyof typeof sideNames}`, string>;

export const marginPropsMap = createSpacingMap('m', 'margin');
export const paddingPropsMap = createSpacingMap('p', 'padding');
export const spacingPropsMap = { ...marginPropsMap, ...paddingPropsMap };
export const roundedPropsMap = { rounded: 'borderRadius' };
export const flexPropsMap = {
  flex: 'flex',
  direction: 'flexDirection',
  align: 'alignItems',
  justify: 'justifyContent',
  alignSelf: 'alignSelf',
  wrap: 'flexWrap',
};
export const dimensionPropsMap = {
  w: 'width',
  h: 'height',
  minW: 'minWidth',
  maxW: 'maxWidth',
  minH: 'minHeight',
  maxH: 'maxHeight',
};
export const positionPropsMap = { position: 'position', top: 'top', right: 'right', bottom: 'bottom', left: 'left' };
export const borderWidthPropsMap = { borderWidth: 'borderWidth' };
export const borderStylePropsMap = { borderStyle: 'borderStyle' };
export const borderColorPropsMap = { borderColor: 'borderColor' };
export const backgroundPropsMap = { bg: 'backgroundColor', bgImg: 'source', bgMode: 'resizeMode' };
export const directionPropsMap = { top: 'top', right: 'right', bottom: 'bottom', left: 'left' };
export const directionAliasPropsMap = {
  x: ['left', 'right'],
  y: ['top', 'bottom'],
  all: ['top', 'right', 'bottom', 'left'],
};

type Spacing = keyof Theme['spacing'] | DimensionValue;
type PropsFromMap<Map, Value> = { [Name in keyof Map]?: Value };

export type SpacingProps = PropsFromMap<typeof spacingPropsMap, Spacing>;
export type RoundedProps = { rounded?: keyof Theme['borderRadius'] | number };
export type FlexProps = {
  flex?: number;
  direction?: ViewStyle['flexDirection'];
  align?: ViewStyle['alignItems'];
  justify?: ViewStyle['justifyContent'];
  alignSelf?: ViewStyle['alignSelf'];
  wrap?: ViewStyle['flexWrap'];
};
export type DimensionProps = PropsFromMap<typeof dimensionPropsMap, DimensionValue>;
export type InsetProps = {
  inset?: PropsFromMap<typeof directionPropsMap & typeof directionAliasPropsMap, DimensionValue>;
};
export type PositionProps = PropsFromMap<typeof directionPropsMap, DimensionValue> & {
  position?: ViewStyle['position'];
};
export type BorderProps = { borderWidth?: number; borderStyle?: ViewStyle['borderStyle']; borderColor?: string };
export type BackgroundProps = { bg?: string; bgImg?: string | ImageSourcePropType; bgMode?: ImageResizeMode };
export type ShadowProps = { shadow?: keyof Theme['shadow'] | 0; shadowColor?: string };
export type FontProps = {
  fontFamily?: string;
  fontSize?: string | number;
  fontStyle?: TextStyle['fontStyle'];
  fontWeight?: TextStyle['fontWeight'] | 'light' | 'bolder';
  letterSpacing?: number;
  lineHeight?: number;
};
export type TextStyleProps = {
  textAlign?: TextStyle['textAlign'];
  textAlignVertical?: TextStyle['textAlignVertical'];
  textDecorationColor?: string;
  textDecorationLine?: TextStyle['textDecorationLine'];
  textDecorationStyle?: TextStyle['textDecorationStyle'];
  textShadowColor?: string;
  textShadowOffset?: number | { width: number; height: number };
  textShadowRadius?: keyof Theme['borderRadius'] | number;
  textTransform?: TextStyle['textTransform'];
};
type OtherStyleProps = {
  color?: string;
  fill?: boolean;
  opacity?: number;
  overflow?: ViewStyle['overflow'];
  row?: boolean;
  zIndex?: number;
};

export type BoxStyleProps = SpacingProps & FlexProps & DimensionProps & PositionProps & InsetProps & OtherStyleProps;
export type StyleProps = BoxStyleProps &
  RoundedProps &
  BorderProps &
  BackgroundProps &
  ShadowProps &
  FontProps &
  TextStyleProps;

const getPropNames = <Name extends string>(map: Record<Name, unknown>) => Object.keys(map) as Name[];

export const spacingProps = getPropNames(spacingPropsMap);
export const paddingProps = getPropNames(paddingPropsMap);
export const flexProps = getPropNames(flexPropsMap);
export const dimensionProps = getPropNames(dimensionPropsMap);
export const themeFontProps = ['text', 'form', 'heading', 'code'];
export const textAlignProps = ['auto', 'left', 'right', 'center', 'justify'] as const;

/** The props that a button passes to its label. */
export const textProps = [
  'fontFamily',
  'fontSize',
  'fontStyle',
  'fontWeight',
  'letterSpacing',
  'lineHeight',
  'textAlign',
  'textAlignVertical',
  'textDecorationColor',
  'textDecorationLine',
  'textDecorationStyle',
  'textShadowColor',
  'textShadowOffset',
  'textShadowRadius',
  'textTransform',
] satisfies (keyof StyleProps)[];

export const boxProps = [
  ...spacingProps,
  ...flexProps,
  ...dimensionProps,
  ...getPropNames(positionPropsMap),
  ...(['fill', 'inset', 'opacity', 'overflow', 'row', 'zIndex'] as const),
] satisfies (keyof StyleProps)[];

export const stylePropKeys = [
  ...boxProps,
  ...textProps,
  ...getPropNames(roundedPropsMap),
  ...getPropNames(borderWidthPropsMap),
  ...getPropNames(borderStylePropsMap),
  ...getPropNames(borderColorPropsMap),
  ...getPropNames(backgroundPropsMap),
  ...(['shadow', 'shadowColor', 'color'] as const),
] satisfies (keyof StyleProps)[];

/** The props that an icon gets in addition to its size and its colour. */
export const svgProps = [
  'accessibilityLabel',
  'aria-hidden',
  'fill',
  'opacity',
  'preserveAspectRatio',
  'strokeWidth',
  'testID',
  'viewBox',
] as const;
/** The props that a picture gets if it replaces an icon. */
export const imageProps = ['accessibilityLabel', 'aria-hidden', 'onError', 'onLoad', 'resizeMode', 'testID'] as const;
export const overlayProps = ['overlayColor', 'overlayOpacity'] as const;
/** The props of a plain view, except its style. */
export const rnViewProps = [
  'accessibilityHint',
  'accessibilityLabel',
  'accessibilityRole',
  'accessible',
  'aria-hidden',
  'aria-label',
  'hitSlop',
  'nativeID',
  'onLayout',
  'pointerEvents',
  'role',
  'testID',
] as const;

export const pressableProps = [
  'accessibilityActions',
  'accessibilityHint',
  'accessibilityLabel',
  'accessibilityRole',
  'accessibilityState',
  'accessible',
  'delayLongPress',
  'hitSlop',
  'onAccessibilityAction',
  'onLongPress',
  'onPress',
  'onPressIn',
  'onPressOut',
  'pressRetentionOffset',
  'testID',
];
export const pressableThemeProps = ['active', 'disabled', 'focused', 'pressed', 'selected'];
