import type { ComponentProps } from 'react';
import { type Svg, SvgXml } from 'react-native-svg';
import { toSvgProps } from './toSvgProps';

export type SvgProps = ComponentProps<typeof Svg>;

/**
 * Draws SVG markup, or nothing if the markup is invalid. Style sheets in the markup have no effect: the app leaves out
 * the library's CSS parser, because it is large.
 */
export const SvgMarkup = ({ xml, ...props }: SvgProps & { xml: string }) => (
  <SvgXml xml={xml} override={toSvgProps(props)} />
);
