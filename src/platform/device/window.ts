import { Dimensions } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import type { Subscription } from '@/platform/events';
import type { Size } from './core';

const copySize = ({ width, height }: Size): Size => ({ width, height });

/** The part of `device` that is the same on phones and in the browser. */
export const sharedDeviceMembers = {
  window: (): Size => copySize(Dimensions.get('window')),
  screen: (): Size => copySize(Dimensions.get('screen')),
  onWindowChange: (handler: (window: Size) => void): Subscription =>
    Dimensions.addEventListener('change', ({ window }: { window: Size }) => handler(copySize(window))),
  /**
   * The height of the status bar, in points. It is known while the script loads, so modules can calculate sizes once.
   */
  topInset: initialWindowMetrics?.insets.top ?? 0,
  utcOffset: (): number => -new Date().getTimezoneOffset(),
};
