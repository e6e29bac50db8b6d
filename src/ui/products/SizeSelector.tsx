import { isSizeAvailable, type SizeStock } from '@/commerce/variantStock';
import { trKeys, useTr } from '@/i18n';
import { Text, View } from '@/platform/ui';
import type { VariantOption } from '@/records/product';
import { automation, format } from '@/ui/automation';
import { HorizontalPicker } from '@/ui/picker';
import { QtySelectorStyles as styles } from './selectorStyles';

type Props = SizeStock & {
  options: VariantOption[];
  /** The caller holds the selection, so that the shopper buys the size that is shown. */
  currentOption?: VariantOption;
  onSizeChange: (variant: VariantOption) => void;
  /** By default, sold-out sizes can be selected, for example to be notified when they are back. */
  outOfStockUnselectable?: boolean;
  itemWidth?: number;
  title?: string;
  sizeError?: boolean;
};

const testIds = automation.id.SizeSelection;

/** Width of a box if a label has more than three characters, such as an amount or a word. */
const wideItemWidth = 60;

export function SizeSelector({ options, currentOption, onSizeChange, ...props }: Props) {
  const tr = useTr();
  const items = options
    .filter(({ displaySizeDescription }) => displaySizeDescription !== 'One Size')
    .map((option) => ({
      label: option.displaySizeDescription || 'N/A',
      value: option.displaySizeDescription || undefined,
      disabled: !isSizeAvailable(option, props),
    }));
  const title = props.title ?? tr.string(items.length === 1 ? trKeys.Common.ONE_SIZE : trKeys.Common.SIZE);
  return (
    <View>
      <Text role="heading" aria-level={2} style={styles.qtyText} testID={testIds.Title}>
        {title}
      </Text>
      <HorizontalPicker
        title={title}
        style={styles.picker}
        items={items}
        value={currentOption?.displaySizeDescription}
        itemWidth={props.itemWidth ?? (items.some(({ label }) => label.length > 3) ? wideItemWidth : undefined)}
        doNotSelectDisabled={props.outOfStockUnselectable}
        automationIds={{
          pickerContainerId: testIds.OptionsContainer,
          pickerOptionValueId: (index) => format(testIds.Options, { index }),
        }}
        onChange={(size) => {
          const option = options.find(({ displaySizeDescription }) => displaySizeDescription === size);
          if (option) onSizeChange(option);
        }}
      />
      {props.sizeError && (
        <Text role="alert" style={styles.waistErrorMessage} testID={testIds.NotSelected}>
          {tr.string(trKeys.ProductDisplay.SIZE_NOT_SELECTED_ERROR)}
        </Text>
      )}
    </View>
  );
}
