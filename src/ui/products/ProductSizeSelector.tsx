import type { SizeStock } from '@/commerce/variantStock';
import type { VariantOption } from '@/records/product';
import { SizeSelector } from './SizeSelector';
import { WaistLengthSelector } from './WaistLengthSelector';

export type TappedSize = { waist?: string; length?: string; size?: string };

type Props = SizeStock & {
  product: { variantWaist?: string[]; variantLength?: string[] };
  options: VariantOption[];
  currentOption?: VariantOption;
  /** Without a size while only one of waist and length is chosen. */
  onChange: (size: VariantOption | undefined, tapped: TappedSize) => void;
  outOfStockUnselectable?: boolean;
  /** For what comes in something else than sizes. */
  title?: string;
  /** Says what is still to be chosen. */
  isWanted?: boolean;
};

/** The selector that a product's sizes call for: none for what comes in one size only. */
export function ProductSizeSelector({ product, isWanted = false, onChange, ...props }: Props) {
  const { options } = props;
  if (options.length === 0 || (options.length === 1 && options[0]?.displaySizeDescription === 'One Size')) return null;
  const { variantWaist, variantLength } = product;
  if (variantWaist?.length && variantLength?.length)
    return (
      <WaistLengthSelector
        {...props}
        waists={variantWaist}
        lengths={variantLength}
        waistError={isWanted}
        lengthError={isWanted}
        onSizeChange={(size, { tapped }) => onChange(size, tapped)}
      />
    );
  return (
    <SizeSelector
      {...props}
      sizeError={isWanted}
      onSizeChange={(size) => onChange(size, { size: size.displaySizeDescription })}
    />
  );
}
