import { palette } from '@/design/theme';
import { Code128, countBarCodeModules } from '@/platform/drawing';
import { StyleSheet, useWindowDimensions, View } from '@/platform/ui';

/**
 * Blank margin on each side of the bars, in modules (one module is the width of the thinnest bar). Scanners need it to
 * find the start and the end of the barcode.
 */
const blankMargin = 10;
/** Minimum width of the thinnest bar, in points. Scanners at the till cannot read thinner bars. */
const minModuleWidth = 1.25;

/** Returns the width of the thinnest bar that makes the whole barcode about 184 points wide. */
export const calculateWidth = (value: string): number => 184 / ((/^\d*$/.test(value) ? 5.5 : 11) * value.length + 35);

type Props = {
  value: string;
  /** Height of the bars, in points. */
  height: number;
  /**
   * Preferred width of the thinnest bar. The bar is drawn wider if scanners could not read it, and thinner if the
   * barcode would not fit.
   */
  moduleWidth?: number;
  /**
   * Maximum width of the barcode with its margins. Defaults to the window's width minus the usual margins of a page.
   */
  maxWidth?: number;
};

/**
 * A barcode that scanners at the till can read: black on white in every theme, with a blank margin on both sides. Draws
 * nothing if the value cannot be encoded. Show the value as text beside it, for people and for tills with a broken
 * scanner.
 */
export function Barcode({ value, height, moduleWidth = calculateWidth(value), maxWidth }: Props) {
  const window = useWindowDimensions();
  const modules = countBarCodeModules(value);
  if (!modules) return null;
  const widest = (maxWidth ?? window.width - 32) / (modules + 2 * blankMargin);
  const module = Math.min(Math.max(moduleWidth, minModuleWidth), widest);
  return (
    <View
      aria-hidden
      testID="barcode"
      accessibilityIgnoresInvertColors
      style={[styles.ground, { paddingHorizontal: blankMargin * module }]}
    >
      <Code128 value={value} moduleWidth={module} height={height} />
    </View>
  );
}

const styles = StyleSheet.create({ ground: { alignSelf: 'flex-start', backgroundColor: palette.white } });
