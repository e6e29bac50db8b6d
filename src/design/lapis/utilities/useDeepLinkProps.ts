import pick from 'lodash/pick';
import { events } from '@/platform/events';
import type { PressableProps } from '@/platform/ui';
import { getPressableProps } from '../styles/generators';

/** A link in the format of the content service. */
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

const deepLinkFields = [
  'uid',
  'deepLink',
  'deepLinkType',
  'hide',
  'payload',
  'sharedElement',
  'text',
  'onPressEventName',
] satisfies (keyof DeepLink)[];

/** Returns the props for a link. A press sends the event `onPressEventName`, whose listener opens the target. */
export function useDeepLinkProps(props: DeepLink & PressableProps = {}) {
  const deepLinkProps: DeepLink = pick(props, deepLinkFields);
  const { onPressEventName } = deepLinkProps;
  const pressableProps: Omit<PressableProps, 'children' | 'disabled' | 'style'> = {
    accessibilityRole: 'link',
    ...getPressableProps(props),
    ...(onPressEventName && { onPress: () => events.emit(onPressEventName, { ...deepLinkProps }) }),
  };
  return { pressableProps, deepLinkProps };
}
