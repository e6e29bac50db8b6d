import { Children, type ComponentProps, use, useEffect, useRef } from 'react';
import { Text as BaseText, StyleSheet } from 'react-native';
import { announce } from '@/platform/device';
import { InFrontContext } from './inFront';

type Props = ComponentProps<typeof BaseText>;

/**
 * If the shopper chooses a larger font on the phone, texts of 24 points and more grow by at most 40 %. Otherwise long
 * words in headings would be broken.
 */
const headingScale = { from: 24, multiplier: 1.4 };

/**
 * Makes screen readers on phones say this text when it changes, and an alert also when it appears. In browsers, screen
 * readers do this by themselves.
 */
function LiveText(props: Props) {
  const isInFront = use(InFrontContext);
  const words = Children.toArray(props.children)
    .filter((part) => typeof part !== 'object')
    .join('');
  const previousWords = useRef(props.role === 'alert' ? '' : words);
  useEffect(() => {
    if (words === previousWords.current) return;
    previousWords.current = words;
    if (words && isInFront) announce(words);
  }, [words, isInFront]);
  return <BaseText {...props} />;
}

export function Text(props: Props) {
  const { fontSize = 0 } = StyleSheet.flatten(props.style) ?? {};
  const Component = props.role === 'alert' || props['aria-live'] ? LiveText : BaseText;
  return (
    <Component maxFontSizeMultiplier={fontSize < headingScale.from ? undefined : headingScale.multiplier} {...props} />
  );
}
