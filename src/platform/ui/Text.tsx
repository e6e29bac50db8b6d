import { Children, type ComponentProps, use, useEffect, useRef } from 'react';
import { Text as BaseText, StyleSheet } from 'react-native';
import { announce } from '@/platform/device';
import { InFrontContext } from './inFront';

type Props = ComponentProps<typeof BaseText>;

/** Headings are large already. If they grew as much as the phone lets other text grow, words would break. */
const largest = { from: 24, multiplier: 1.4 };

/** Browsers read out by themselves what such a text says anew, an alert also when it appears. Phones have to be told. */
function LiveText(props: Props) {
  const isInFront = use(InFrontContext);
  const words = Children.toArray(props.children)
    .filter((part) => typeof part !== 'object')
    .join('');
  const known = useRef(props.role === 'alert' ? '' : words);
  useEffect(() => {
    if (words === known.current) return;
    known.current = words;
    if (words && isInFront) announce(words);
  }, [words, isInFront]);
  return <BaseText {...props} />;
}

export function Text(props: Props) {
  const { fontSize = 0 } = StyleSheet.flatten(props.style) ?? {};
  const Shown = props.role === 'alert' || props['aria-live'] ? LiveText : BaseText;
  return <Shown maxFontSizeMultiplier={fontSize < largest.from ? undefined : largest.multiplier} {...props} />;
}
