import omit from 'lodash/omit';
import type { ComponentProps } from 'react';
import { TouchableHighlight } from '@/platform/ui';

type Props = ComponentProps<typeof TouchableHighlight> & { href?: string };

/**
 * A link that is opened by `onPress`, and shows a colour while pressed. `href` is not passed on, because a browser
 * would leave the app to open it.
 */
export const TouchableHighlightLink = (props: Props) => (
  <TouchableHighlight accessibilityRole="link" {...omit(props, 'href')} />
);
