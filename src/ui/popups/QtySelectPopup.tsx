import { type ReactNode, useState } from 'react';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { HorizontalPicker } from '@/ui/picker';
import type { Dismiss } from './contents';

type Props = {
  currentQty?: number;
  /** The number of quantities to choose from, starting with `minQty`. */
  maxQty?: number;
  minQty?: number;
  /** Adds a button that confirms the quantity. Without it, the first tap on a quantity confirms that quantity. */
  renderUpdateCTA?: boolean;
  renderRightCTA?: () => ReactNode;
  dismiss: Dismiss<number>;
};

const testIds = automation.id.QuantitySelection;

export function QtySelectPopup({ currentQty, maxQty = 0, minQty = 0, renderUpdateCTA = false, ...props }: Props) {
  const tr = useTr();
  const [qty, setQty] = useState(currentQty);
  const [pickerItems] = useState(() =>
    Array.from({ length: maxQty }, (_, at) => ({ value: at + minQty, label: String(at + minQty) })),
  );
  const answer = (value?: number) => props.dismiss({ completed: true, value });
  return (
    <View style={styles.box}>
      <Text role="heading" style={styles.title} testID={testIds.Title}>
        {tr.string(trKeys.Common.QTY)}
      </Text>
      <HorizontalPicker
        title={tr.string(trKeys.Common.QTY)}
        items={pickerItems}
        value={qty}
        style={styles.picker}
        automationIds={{
          pickerContainerId: testIds.OptionsContainer,
          pickerOptionValueId: (index) => format(testIds.Options, { index }),
        }}
        renderRightCTA={props.renderRightCTA}
        onChange={(value) => {
          setQty(value);
          if (!renderUpdateCTA) answer(value);
        }}
      />
      {renderUpdateCTA && (
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={tr.string(trKeys.Common.UPDATE)}
          accessibilityLabel={tr.string(trKeys.ImageAltText.UPDATE_QUANTITY)}
          automationId={testIds.Button}
          style={styles.button}
          onDebouncedPress={() => answer(qty)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { borderTopWidth: 1, borderTopColor: palette.rulerGrey, paddingBottom: 24 },
  title: { ...typography.header4, marginTop: 24, marginLeft: 24 },
  picker: { marginTop: 20 },
  button: { marginTop: 24, marginHorizontal: 24 },
});
