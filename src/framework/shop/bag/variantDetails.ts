type NamedValue = { name?: string; value: string };
type Variant = { id: string; available?: boolean; optionValues?: { name: string; value: string }[] };
type Option = { id: string; name?: string; values?: NamedValue[] };

export type VariantItem = { productId?: string; variants?: Variant[]; options?: Option[] };

export const findCurrentVariant = ({ productId, variants }: VariantItem) =>
  variants?.find(({ id }) => id === productId);

/**
 * Returns the names of the selected options and values, for example "Color" and "Sky". Those without a name are left
 * out.
 */
export function variantToSelectedOptions(item: VariantItem): [label: string, value: string][] {
  return (findCurrentVariant(item)?.optionValues ?? []).flatMap(({ name, value }) => {
    const option = item.options?.find(({ id }) => id === name);
    const optionValue = option?.values?.find((each) => each.value === value);
    return option?.name && optionValue?.name ? [[option.name, optionValue.name] as [string, string]] : [];
  });
}
