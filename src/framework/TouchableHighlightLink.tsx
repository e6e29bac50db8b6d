import omit from 'lodash/omit';
import type { ComponentProps } from 'react';
import { TouchableHighlight } from '@/platform/ui';

type Props = ComponentProps<typeof TouchableHighlight> & { href?: string };

/** Like `TouchableOpacityLink`, but it shows a colour while pressed. */
export const TouchableHighlightLink = (props: Props) => (
  <TouchableHighlight accessibilityRole="link" {...omit(props, 'href')} />
);
