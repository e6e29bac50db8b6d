import type { ComponentProps } from 'react';
import type { Svg } from 'react-native-svg';

export type SvgProps = ComponentProps<typeof Svg>;

/** A drawing from its markup, styles included. Markup that cannot be read draws nothing. */
export function SvgMarkup({ xml, ...props }: SvgProps & { xml: string }) {
  // The reader of style sheets is large, and most screens never draw from markup.
  const { SvgCss } = require('react-native-svg/css') as typeof import('react-native-svg/css');
  return <SvgCss xml={xml} {...props} />;
}
