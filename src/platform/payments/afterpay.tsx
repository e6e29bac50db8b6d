import { Pressable, StyleSheet, Text, View, type ViewProps } from 'react-native';
import { device } from '@/platform/device';
import { stage } from '@/platform/stage';
import { numbers } from '@/platform/text';

export type AfterpayColorScheme = 'BLACK_ON_WHITE' | 'WHITE_ON_BLACK' | 'BLACK_ON_MINT' | 'MINT_ON_BLACK';
export type AfterpayConfiguration = { minimumAmount: string; maximumAmount: string; currencyCode: string };

type LabelProps = Pick<ViewProps, 'style' | 'testID'> & { colorScheme?: AfterpayColorScheme };

const colors = { BLACK: '#000000', WHITE: '#FFFFFF', MINT: '#B2FCE4' };
let currency = 'USD';

/** Undefined in builds without Afterpay. */
export const afterpay = stage.isOn
  ? {
      setConfiguration(configuration: AfterpayConfiguration): void {
        stage.record('afterpay', 'setConfiguration', [configuration]);
        currency = configuration.currencyCode;
      },
    }
  : undefined;

function Label({ colorScheme = 'BLACK_ON_WHITE', text, ...props }: LabelProps & { text: string }) {
  if (!afterpay) return null;
  const [color, backgroundColor] = colorScheme.split('_ON_') as [keyof typeof colors, keyof typeof colors];
  return (
    <View {...props}>
      <Text style={[styles.text, { color: colors[color], backgroundColor: colors[backgroundColor] }]}>{text}</Text>
    </View>
  );
}

/** Shows that the total can be paid in four parts, and the amount of one part. */
export function AfterpayPriceBreakdown({ totalAmount, ...props }: LabelProps & { totalAmount: string }) {
  const locale = device.locales()[0]?.languageTag ?? 'en-US';
  // `toFixed` rounds half cents like the amount in the checkout. `numbers.format` may round them differently.
  const amount = Number((Number(totalAmount) / 4).toFixed(2));
  // The shop writes Canadian prices as "$38.00". Without `narrowSymbol`, a phone from another country adds "CA".
  const part = numbers.format(amount, locale, { currency, currencyDisplay: 'narrowSymbol' });
  const text = locale.startsWith('fr')
    ? `ou 4 versements sans intérêts de ${part} avec Afterpay`
    : `or 4 interest-free payments of ${part} with Afterpay`;
  return <Label {...props} text={text} />;
}

/** @public The checkout has its own button, which is the same for all payment methods. */
export const AfterpayPaymentButton = ({ onPress, ...props }: LabelProps & { onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={styles.touchArea}>
    <Label style={styles.button} {...props} text="Pay now with Afterpay" />
  </Pressable>
);

const styles = StyleSheet.create({
  touchArea: { alignSelf: 'center' },
  button: { width: 300, height: 45 },
  text: { padding: 8, fontSize: 14, textAlign: 'center' },
});
