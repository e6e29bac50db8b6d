import { palette } from '@/design/theme';
import { Code128, modulesOf } from '@/platform/drawing';
import { StyleSheet, useWindowDimensions, View } from '@/platform/ui';

/** The light ground on either side that tells a scanner where the bars begin and end, in modules. */
const quietZone = 10;
/** The scanners of a till miss bars that are thinner, in points. */
const finestModule = 1.25;

/** How wide the finest bar has to be for bars of about 184 points in all. */
export const calculateWidth = (value: string): number => 184 / ((/^\d*$/.test(value) ? 5.5 : 11) * value.length + 35);

type Props = {
  value: string;
  /** Of the bars, in points. */
  height: number;
  /** How wide the finest bar should be. It gets wider where no scanner would see it, and finer where room is short. */
  moduleWidth?: number;
  /** How long the whole may be; the width of the window with its usual margins, unless told. */
  room?: number;
};

/**
 * A value in bars that a till can read: black on white in every theme, with enough light beside it. Nothing for a value
 * without bars. The value should stand beside it in letters, for people and for tills whose scanner is broken.
 */
export function Barcode({ value, height, moduleWidth = calculateWidth(value), room }: Props) {
  const window = useWindowDimensions();
  const modules = modulesOf(value);
  if (!modules) return null;
  const widest = (room ?? window.width - 32) / (modules + 2 * quietZone);
  const module = Math.min(Math.max(moduleWidth, finestModule), widest);
  return (
    <View
      aria-hidden
      testID="barcode"
      accessibilityIgnoresInvertColors
      style={[styles.ground, { paddingHorizontal: quietZone * module }]}
    >
      <Code128 value={value} moduleWidth={module} height={height} />
    </View>
  );
}

const styles = StyleSheet.create({ ground: { alignSelf: 'flex-start', backgroundColor: palette.white } });
