import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { CheckoutStyles } from '@/ui/styles';

const { Checkout } = trKeys;

type Props = { isPickup: boolean; onChange: (isPickup: boolean) => void };

/** Offers delivery to an address or to a pickup point. */
export function ShippingTypes({ isPickup, onChange }: Props) {
  const tr = useTr();
  const choices = [
    { title: Checkout.SHIP_TO_AN_ADDRESS, leadsToPickup: false },
    { title: Checkout.SHIP_TO_PICKUP_LOCATION, leadsToPickup: true },
  ];
  const question = tr.string(Checkout.WHERE_SHOULD_WE_SHIP);
  return (
    <View role="group" aria-label={question} style={styles.choices}>
      <Text style={CheckoutStyles.textPrimary}>{question}</Text>
      {choices.map(({ title, leadsToPickup }) => {
        const isChosen = isPickup === leadsToPickup;
        return (
          <CTAButton
            key={title}
            preset={CTAButtonPreset.secondary}
            style={isChosen ? styles.chosen : styles.other}
            titleStyle={!isChosen && styles.otherTitle}
            title={tr.string(title)}
            aria-pressed={isChosen}
            onDebouncedPress={() => onChange(leadsToPickup)}
          />
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  choices: { gap: 12, paddingVertical: 16 },
  chosen: { borderWidth: 2 },
  other: { borderColor: palette.outlinedGrey },
  otherTitle: { color: palette.grey },
});
