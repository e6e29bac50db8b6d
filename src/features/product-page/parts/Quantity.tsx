import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { getLimitText, isQuantityDisabled } from '../model/offer';
import type { SectionProps } from './section';

export function Quantity({ page: { offer, chooseQuantity } }: SectionProps) {
  const tr = useTr();
  const disabled = isQuantityDisabled(offer);
  const limit = getLimitText(offer, tr);
  return (
    <View>
      <Touchable
        role="button"
        disabled={disabled}
        testID={automation.id.ProductDisplay.ProductQuantitySelector}
        style={styles.control}
        onPress={chooseQuantity}
      >
        <Text style={[styles.text, disabled && styles.disabled]}>
          {tr.string(trKeys.Bag.QTY)} {offer.quantity}
        </Text>
        <SvgRes.BottomArrow aria-hidden color={disabled ? palette.accessibleGrey : palette.black} />
      </Touchable>
      {limit !== undefined && <Text style={styles.limit}>{limit}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  control: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    alignSelf: 'flex-start',
    minWidth: 104,
    minHeight: 44,
    paddingLeft: 14,
    paddingRight: 2,
    borderWidth: 1,
    borderColor: palette.outlinedGrey,
  },
  text: typography.header4,
  disabled: { color: palette.accessibleGrey },
  limit: { ...typography.meta, color: palette.red, marginTop: 12 },
});
