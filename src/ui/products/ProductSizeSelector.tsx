import type { SizeStock } from '@/commerce/variantStock';
import type { VariantOption } from '@/records/product';
import { SizeSelector } from './SizeSelector';
import { WaistLengthSelector } from './WaistLengthSelector';

export type TappedSize = { waist?: string; length?: string; size?: string };

type Props = SizeStock & {
  product: { variantWaist?: string[]; variantLength?: string[] };
  options: VariantOption[];
  currentOption?: VariantOption;
  /** Called without a size while only the waist or only the length is selected. */
  onChange: (size: VariantOption | undefined, tapped: TappedSize) => void;
  outOfStockUnselectable?: boolean;
  /** Replaces the title "Size", for example for gift cards, which have amounts instead of sizes. */
  title?: string;
  /** Shows an error for each selection that is still missing. */
  isSelectionMissing?: boolean;
};

/** Shows the size selector that fits the product. Shows nothing if the product has no sizes, or only "One Size". */
export function ProductSizeSelector({ product, isSelectionMissing = false, onChange, ...props }: Props) {
  const { options } = props;
  if (options.length === 0 || (options.length === 1 && options[0]?.displaySizeDescription === 'One Size')) return null;
  const { variantWaist, variantLength } = product;
  if (variantWaist?.length && variantLength?.length)
    return (
      <WaistLengthSelector
        {...props}
        waists={variantWaist}
        lengths={variantLength}
        waistError={isSelectionMissing}
        lengthError={isSelectionMissing}
        onSizeChange={(size, { tapped }) => onChange(size, tapped)}
      />
    );
  return (
    <SizeSelector
      {...props}
      sizeError={isSelectionMissing}
      onSizeChange={(size) => onChange(size, { size: size.displaySizeDescription })}
    />
  );
}
