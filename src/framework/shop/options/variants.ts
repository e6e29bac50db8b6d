import type { SwatchProps } from './Swatch';

export type OptionValue = { name: string; value: string };
export type Variant = { id: string; optionValues?: OptionValue[] };
export type Option = { id: string; name?: string; values?: SwatchProps[] };
export type Product = { id?: string; variants?: Variant[]; options?: Option[] };

/** The selected options of a product. Without `variantId`, the product cannot be added to the bag. */
export type VariantChoice = { variantId?: string; optionValues: OptionValue[] };

const toVariantChoice = ({ id, optionValues = [] }: Variant): VariantChoice => ({ variantId: id, optionValues });

const findInitialVariant = ({ variants }: Product, defaultId?: string) =>
  defaultId ? variants?.find(({ id }) => id === defaultId) : variants?.[0];

export function getInitialChoice(product: Product, defaultId?: string): VariantChoice {
  const variant = findInitialVariant(product, defaultId);
  return variant
    ? toVariantChoice(variant)
    : { variantId: product.variants ? undefined : product.id, optionValues: [] };
}

/**
 * Returns the first variant that has all `selected` values. Several variants match if some options are not chosen yet.
 */
export const findMatchingVariant = ({ variants }: Product, selected: OptionValue[]) =>
  variants?.find(({ optionValues = [] }) =>
    selected.every(({ name, value }) => optionValues.some((its) => its.name === name && its.value === value)),
  );

export const updateOptionValue = (selectedValues: OptionValue[], name: string, value: string): OptionValue[] =>
  selectedValues.some((option) => option.name === name)
    ? selectedValues.map((option) => (option.name === name ? { name, value } : option))
    : [...selectedValues, { name, value }];

type ProductInput = { product: Product; defaultVariantId?: string };

/**
 * Returns the selection after the product data have changed. Another product resets it, but new data of the same
 * product, such as its stock, do not.
 */
export function updateChoice(choice: VariantChoice, before: ProductInput, { product, defaultVariantId }: ProductInput) {
  if (before.product.id !== product.id) return getInitialChoice(product, defaultVariantId);
  if (before.defaultVariantId !== defaultVariantId) {
    const variant = findInitialVariant(product, defaultVariantId);
    return variant ? toVariantChoice(variant) : choice;
  }
  if (!choice.optionValues.length) return getInitialChoice(product, defaultVariantId);
  return { ...choice, variantId: findMatchingVariant(product, choice.optionValues)?.id };
}
