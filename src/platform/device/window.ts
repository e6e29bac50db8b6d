import { Dimensions } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import type { Sub } from '@/platform/events';
import type { Size } from './core';

const size = ({ width, height }: Size): Size => ({ width, height });

/** What both sides ask the drawing kit for. */
export const windowFacts = {
  window: (): Size => size(Dimensions.get('window')),
  screen: (): Size => size(Dimensions.get('screen')),
  onWindowChange: (handler: (window: Size) => void): Sub =>
    Dimensions.addEventListener('change', ({ window }: { window: Size }) => handler(size(window))),
  /** There while the script loads, for sizes that are computed once. */
  topInset: initialWindowMetrics?.insets.top ?? 0,
  utcOffset: (): number => -new Date().getTimezoneOffset(),
};
