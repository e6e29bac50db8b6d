import type { Fulfilment } from '@/commerce/variantStock';
import { palette, typography } from '@/design/theme';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { RADIO_STATES, type ShippingOptionItem } from '../model/shippingOptions';

type Props = {
  items?: ShippingOptionItem[];
  value?: Fulfilment;
  onChange?: (value: Fulfilment) => void;
  /** True if there is only one delivery mode, which needs no radio button. */
  hideRadio?: boolean;
};

const stateColours = {
  [RADIO_STATES.ERROR]: palette.red,
  [RADIO_STATES.VALID]: palette.darkGreen,
  [RADIO_STATES.ACTIVE]: palette.black,
  [RADIO_STATES.INACTIVE]: palette.grey,
};

/** The delivery modes as radio buttons, each with a text about the stock. */
export const ShippingRadioGroup = ({ items = [], value, onChange, hideRadio = false }: Props) => (
  <View role="radiogroup">
    {items.map((item) => (
      <View key={item.key} style={styles.item}>
        <Touchable
          role="radio"
          aria-checked={item.value === value}
          aria-label={`${item.title}. ${item.subTitle}`}
          hitSlop={14}
          testID={item.automationId}
          style={styles.row}
          onPress={() => onChange?.(item.value)}
        >
          {!hideRadio && <View style={styles.circle}>{item.value === value && <View style={styles.dot} />}</View>}
          <Text style={[styles.title, hideRadio && styles.atEdge]}>{item.title}</Text>
        </Touchable>
        <Text
          aria-live="polite"
          style={[styles.subTitle, hideRadio && styles.atEdge, { color: stateColours[item.subTitleState] }]}
          testID={automation.id.ProductDisplay.RadioButtonSubtext}
        >
          {item.subTitle}
        </Text>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  item: { paddingBottom: 24 },
  row: { flexDirection: 'row', alignItems: 'center' },
  circle: {
    width: 16,
    height: 16,
    borderWidth: 1,
    borderColor: palette.black,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: palette.black },
  title: { ...typography.paragraph, marginLeft: 8 },
  subTitle: { ...typography.meta, marginTop: 8, marginLeft: 24 },
  atEdge: { marginLeft: 0 },
});
