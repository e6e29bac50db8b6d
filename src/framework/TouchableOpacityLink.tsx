import omit from 'lodash/omit';
import { TouchableOpacity, type TouchableOpacityProps } from '@/platform/ui';

type Props = TouchableOpacityProps & { href?: string };

/** A link that is opened by `onPress`. `href` is not passed on, because a browser would leave the app to open it. */
export const TouchableOpacityLink = (props: Props) => (
  <TouchableOpacity accessibilityRole="link" {...omit(props, 'href')} />
);
