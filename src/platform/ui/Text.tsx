import type { ComponentProps } from 'react';
import { Text as BaseText, StyleSheet } from 'react-native';

/** Headings are large already. If they grew as much as the phone lets other text grow, words would break. */
const largest = { from: 24, multiplier: 1.4 };

export function Text(props: ComponentProps<typeof BaseText>) {
  const { fontSize = 0 } = StyleSheet.flatten(props.style) ?? {};
  return <BaseText maxFontSizeMultiplier={fontSize < largest.from ? undefined : largest.multiplier} {...props} />;
}
