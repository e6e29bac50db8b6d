import { useState } from 'react';
import type { SizeStock } from '@/commerce/variantStock';
import {
  findSize,
  hasMatchingVariant,
  isAnySizeAvailable,
  readWaistAndLength,
  selectWaistOrLength,
  type WaistAndLength,
} from '@/commerce/waistAndLength';
import { trKeys, useTr } from '@/i18n';
import { Text, View } from '@/platform/ui';
import type { VariantOption } from '@/records/product';
import { automation, format } from '@/ui/automation';
import { HorizontalPicker } from '@/ui/picker';
import { QtySelectorStyles as styles } from './selectorStyles';

type SizeChange = {
  /** The waist or length that was tapped. */
  tapped: WaistAndLength;
  isWaistSelected: boolean;
  isLengthSelected: boolean;
};

type Props = SizeStock & {
  options: VariantOption[];
  waists: readonly string[];
  lengths: readonly string[];
  /**
   * The caller holds the selected size. This component only keeps a waist or length until the other one is selected.
   */
  currentOption?: VariantOption;
  /** Called without a size until both waist and length are selected. */
  onSizeChange: (variant: VariantOption | undefined, change: SizeChange) => void;
  outOfStockUnselectable?: boolean;
  waistError?: boolean;
  lengthError?: boolean;
};

const rowSettings = {
  waist: {
    title: trKeys.Common.WAIST,
    missing: trKeys.ProductDisplay.NO_WAIST_SIZE_ERROR_MESSAGE,
    style: styles.waistErrorMessage,
    titleId: automation.id.WaistSizeLengthSelection.WaistHeader,
    containerId: automation.id.WaistSizeLengthSelection.WaistContainer,
    optionId: automation.id.ProductDisplay.WaistOptions,
  },
  length: {
    title: trKeys.Common.LENGTH,
    missing: trKeys.ProductDisplay.NO_LENGTH_SIZE_ERROR_MESSAGE,
    style: styles.lengthErrorMessage,
    titleId: automation.id.WaistSizeLengthSelection.LengthHeader,
    containerId: automation.id.WaistSizeLengthSelection.LengthContainer,
    optionId: automation.id.ProductDisplay.LengthOptions,
  },
};

/** Shows two rows: the waists, and the lengths that exist for the selected waist. */
export function WaistLengthSelector({ options, waists, lengths, currentOption, onSizeChange, ...props }: Props) {
  const tr = useTr();
  const [half, setHalf] = useState<WaistAndLength>({});
  // After a change of colour, the product may not exist in the selected waist or length. Then neither is selected.
  const ownChoice = hasMatchingVariant(options, half) ? half : {};
  const selected = currentOption ? readWaistAndLength(currentOption) : ownChoice;

  function choose(tapped: WaistAndLength) {
    const next = selectWaistOrLength(options, selected, tapped);
    const size = findSize(options, next);
    setHalf(size ? {} : next);
    onSizeChange(size, {
      tapped,
      isWaistSelected: Boolean(next.waist),
      isLengthSelected: Boolean(next.length),
    });
  }

  const draw = (kind: keyof WaistAndLength, values: readonly string[], isMissing = false) => {
    const { title, missing, style, titleId, containerId, optionId } = rowSettings[kind];
    const toMeasures = (value: string): WaistAndLength =>
      kind === 'waist' ? { waist: value } : { waist: selected.waist, length: value };
    const existingValues = values.filter((value) => hasMatchingVariant(options, toMeasures(value)));
    return (
      <>
        <Text role="heading" aria-level={2} style={styles.qtyText} testID={titleId}>
          {tr.string(title)}
        </Text>
        <HorizontalPicker
          title={tr.string(title)}
          style={styles.picker}
          items={existingValues.map((value) => ({
            label: value,
            value,
            disabled: !isAnySizeAvailable(options, toMeasures(value), props),
          }))}
          value={selected[kind]}
          doNotSelectDisabled={props.outOfStockUnselectable}
          automationIds={{
            pickerContainerId: containerId,
            pickerOptionValueId: (position) => format(optionId, { index: existingValues[position] ?? '' }),
          }}
          onChange={(value) => choose({ [kind]: value })}
        />
        {isMissing && !selected[kind] && (
          <Text role="alert" style={style}>
            {tr.string(missing)}
          </Text>
        )}
      </>
    );
  };

  return (
    <View>
      {draw('waist', waists, props.waistError)}
      {draw('length', lengths, props.lengthError)}
    </View>
  );
}
