import { addressLines } from '@/commerce/addressText';
import { type StyleProp, Text, type TextStyle, View } from '@/platform/ui';
import type { Address } from '@/records/address';
import { CheckoutStyles } from '@/ui/styles';

type Props = { address: Partial<Address>; style?: StyleProp<TextStyle>; automationId?: string };

export const AddressLines = ({ address, style, automationId }: Props) => (
  <View testID={automationId}>
    {addressLines(address).map((line, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: two lines may say the same
      <Text key={at} style={[CheckoutStyles.textSecondary, style]}>
        {line}
      </Text>
    ))}
  </View>
);
