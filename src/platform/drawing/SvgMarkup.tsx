import type { ComponentProps } from 'react';
import { type Svg, SvgXml } from 'react-native-svg';
import { toSvgProps } from './toSvgProps';

export type SvgProps = ComponentProps<typeof Svg>;

/**
 * Draws SVG markup, or nothing if the markup is invalid. Colours must be attributes and not CSS. The app leaves out the
 * library's CSS parser, which would make up a seventh of the bundle.
 */
export const SvgMarkup = ({ xml, ...props }: SvgProps & { xml: string }) => (
  <SvgXml xml={xml} override={toSvgProps(props)} />
);
