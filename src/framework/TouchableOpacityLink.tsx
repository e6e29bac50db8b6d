import omit from 'lodash/omit';
import { TouchableOpacity, type TouchableOpacityProps } from '@/platform/ui';

type Props = TouchableOpacityProps & { href?: string };

/** A link that the app follows by its press. The address stays unused: a browser would leave the app for it. */
export const TouchableOpacityLink = (props: Props) => (
  <TouchableOpacity accessibilityRole="link" {...omit(props, 'href')} />
);
