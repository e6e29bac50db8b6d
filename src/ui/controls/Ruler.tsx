import { palette } from '@/design/theme';
import { type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';

export const RulerPreset = {
  horizontalNoMargin: 0,
  horizontalMarginBottom24: 1,
  horizontalMarginTop24: 2,
  horizontalMargin24: 3,
  verticalMargin24: 4,
} as const;
export type RulerPreset = (typeof RulerPreset)[keyof typeof RulerPreset];

const horizontal = { height: 1, alignSelf: 'stretch', backgroundColor: palette.rulerGrey } as const;

export const RulerStyles = StyleSheet.create({
  horizontalNoMargin: horizontal,
  horizontalMarginBottom24: { ...horizontal, marginBottom: 24 },
  horizontalMarginTop24: { ...horizontal, marginTop: 24 },
  horizontalMargin24: { ...horizontal, marginVertical: 24 },
  verticalMargin24: {
    width: 1,
    height: '100%',
    alignSelf: 'center',
    backgroundColor: palette.rulerGrey,
    marginHorizontal: 24,
  },
});

const stylesByPreset = Object.entries(RulerPreset).reduce<ViewStyle[]>((list, [name, preset]) => {
  list[preset] = RulerStyles[name as keyof typeof RulerPreset];
  return list;
}, []);

export const Ruler = ({ preset = 0, style }: { preset?: RulerPreset; style?: StyleProp<ViewStyle> }) => (
  <View style={[stylesByPreset[preset], style]} />
);
