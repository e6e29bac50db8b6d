import { device } from '@/platform/device';
import type { DimensionValue } from '@/platform/ui';
import { generateInsetStyles } from './generators';
import type { InsetProps } from './props';

/** The size of the window when the app was started. */
export const { width: WINDOW_WIDTH, height: WINDOW_HEIGHT } = device.window();

type SizeProps = InsetProps & {
  w?: DimensionValue;
  h?: DimensionValue;
  width?: DimensionValue;
  height?: DimensionValue;
};
type Dimensions = { width: DimensionValue; height: DimensionValue };

const percentagePattern = /^-?[\d.]+%$/;
const isSize = (value: unknown): value is DimensionValue =>
  (value !== '' && Number.isFinite(Number(value))) || percentagePattern.test(String(value));
const toPixels = (value: DimensionValue, total: number) =>
  percentagePattern.test(String(value)) ? (total * Number.parseFloat(String(value))) / 100 : Number(value);

/** Returns the requested size, or else the size of the window, minus the insets. */
export function resolveDimensions(props: SizeProps, fallback?: Partial<Dimensions>): Dimensions {
  const window = device.window();
  const requestedSize = { width: props.w || props.width, height: props.h || props.height };
  const inset = generateInsetStyles(props);
  const isInset = Object.keys(inset).length > 0;
  const resolve = (name: 'width' | 'height', from: 'left' | 'top', to: 'right' | 'bottom') => {
    const size = requestedSize[name] || window[name];
    // If a size is given, a missing inset counts as 0. Without a given size, a missing inset makes the result `NaN`, so
    // that the fallback is used.
    const side = (edge: typeof from | typeof to) =>
      Number.parseFloat(String(inset[edge] ?? (requestedSize[name] ? 0 : '')));
    const value = isInset ? toPixels(size, window[name]) - (side(from) + side(to)) : size;
    return isSize(value) ? value : (fallback?.[name] ?? window[name]);
  };
  return { width: resolve('width', 'left', 'right'), height: resolve('height', 'top', 'bottom') };
}
