import type { ComponentProps } from 'react';
import { type Svg, SvgXml } from 'react-native-svg';
import { drawnProps } from './drawnProps';

export type SvgProps = ComponentProps<typeof Svg>;

/**
 * A drawing from its markup. Markup that cannot be read draws nothing. Colours stand in attributes: the library's
 * reader of style sheets would be a seventh of the whole bundle.
 */
export const SvgMarkup = ({ xml, ...props }: SvgProps & { xml: string }) => (
  <SvgXml xml={xml} override={drawnProps(props)} />
);
