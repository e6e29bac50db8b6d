import { type AddressPart, getAddressParts } from '@/commerce/addressText';
import { type StyleProp, Text, type TextStyle, View } from '@/platform/ui';
import type { Address } from '@/records/address';
import { CheckoutStyles } from '@/ui/styles';

type Props = {
  address: Partial<Address>;
  style?: StyleProp<TextStyle>;
  automationId?: string;
  lineIds?: Partial<Record<AddressPart, string>>;
};

export const AddressLines = ({ address, style, automationId, lineIds }: Props) => (
  <View testID={automationId}>
    {getAddressParts(address).map(({ part, text }) => (
      <Text key={part} style={[CheckoutStyles.textSecondary, style]} testID={lineIds?.[part]}>
        {text}
      </Text>
    ))}
  </View>
);
