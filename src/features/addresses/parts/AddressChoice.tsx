import type { ReactNode } from 'react';
import { addressLines } from '@/commerce/addressText';
import { SvgRes } from '@/design/resources';
import { StyleSheet, View } from '@/platform/ui';
import type { Address } from '@/records/address';
import { Touchable } from '@/ui/controls';
import { AddressLines } from '@/ui/purchase';

type Props = {
  address: Partial<Address>;
  isChosen: boolean;
  onChoose: () => void;
  /** `title` is shown above the address, `children` below it. */
  title?: ReactNode;
  children?: ReactNode;
  automationId?: string;
};

/** A radio button for one of several addresses. */
export function AddressChoice({ address, isChosen, onChoose, title, children, automationId }: Props) {
  const Circle = isChosen ? SvgRes.SelectedCircle : SvgRes.UnselectedCircle;
  return (
    <Touchable
      role="radio"
      aria-checked={isChosen}
      aria-label={[address.addressName, ...addressLines(address)].filter(Boolean).join(', ')}
      testID={automationId}
      style={styles.row}
      onPress={onChoose}
    >
      <Circle aria-hidden />
      <View style={styles.text}>
        {title}
        <AddressLines address={address} />
        {children}
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', alignItems: 'flex-start', minHeight: 44, marginLeft: -12 },
  text: { flex: 1, paddingVertical: 13 },
});
