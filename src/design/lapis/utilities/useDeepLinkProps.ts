import pick from 'lodash/pick';
import { events } from '@/platform/events';
import type { PressableProps } from '@/platform/ui';
import { getPressableProps } from '../styles/generators';

/** A link as content brings it along. */
export type DeepLink = {
  uid?: string;
  deepLink?: string;
  deepLinkType?: string;
  hide?: boolean;
  payload?: unknown;
  sharedElement?: unknown;
  text?: string;
  onPressEventName?: string;
};

const names = [
  'uid',
  'deepLink',
  'deepLinkType',
  'hide',
  'payload',
  'sharedElement',
  'text',
  'onPressEventName',
] satisfies (keyof DeepLink)[];

/** A press on the link sends the event that the link names, which opens where it leads. */
export function useDeepLinkProps(props: DeepLink & PressableProps = {}) {
  const deepLinkProps: DeepLink = pick(props, names);
  const { onPressEventName } = deepLinkProps;
  const pressableProps: Omit<PressableProps, 'children' | 'disabled' | 'style'> = {
    accessibilityRole: 'link',
    ...getPressableProps(props),
    ...(onPressEventName && { onPress: () => events.emit(onPressEventName, { ...deepLinkProps }) }),
  };
  return { pressableProps, deepLinkProps };
}
