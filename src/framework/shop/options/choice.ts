import type { SwatchProps } from './Swatch';

/** The selected swatch, with its index because two swatches may have the same value. */
export type Choice = { index?: number; swatch: { value: string; name: string } };

export const noChoice: Choice = { swatch: { value: '', name: '' } };

export const toChoice = ({ index, value = '', name = '' }: SwatchProps): Choice => ({ index, swatch: { value, name } });

export function findDefaultChoice(items: readonly SwatchProps[], value?: string): Choice | undefined {
  const index = value ? items.findIndex((item) => item.value === value) : -1;
  return index < 0 ? undefined : toChoice({ ...items[index], index });
}

const deprecatedFields = ['color', 'image'] as const;

export const getDeprecationWarnings = (items: readonly SwatchProps[]) =>
  deprecatedFields
    .filter((field) => items.some((item) => item[field]))
    .map((field) => `Swatch "${field}" is deprecated. Please use "swatch" instead.`);
