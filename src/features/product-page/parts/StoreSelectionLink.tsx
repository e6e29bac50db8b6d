import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { StoreDistance } from '@/ui/products';

export type PickupStore = {
  storeId?: string;
  displayName?: string;
  address?: { town?: string; region?: { isocodeShort?: string } };
};

type Props = {
  preferredStore?: PickupStore;
  /** The distance to the store, if known. */
  kilometres?: number;
  changeStoreEnabled: boolean;
  style?: StyleProp<ViewStyle>;
  onSelectStore: () => unknown;
  onViewStore: () => unknown;
  onChangeStore: () => unknown;
};

const { ShippingOptions } = trKeys;

/** The pickup store, or a link to choose one. */
export function StoreSelectionLink({ preferredStore, changeStoreEnabled, style, ...props }: Props) {
  const tr = useTr();
  if (!preferredStore)
    return (
      <View style={style}>
        <Link
          label={tr.string(ShippingOptions.SELECT_STORE)}
          testID={automation.id.SelectStore.SelectYourStoreLink}
          onPress={props.onSelectStore}
        />
      </View>
    );
  return (
    <View style={[styles.row, style]}>
      <View style={styles.store}>
        <Link
          label={preferredStore.displayName ?? ''}
          testID={automation.id.ProductDisplay.StoreName}
          onPress={props.onViewStore}
        />
        <StoreDistance kilometres={props.kilometres} />
      </View>
      <Link
        label={tr.string(ShippingOptions.CHANGE)}
        isFaint={!changeStoreEnabled}
        testID={automation.id.ProductDisplay.ChangeStoreLink}
        onPress={props.onChangeStore}
      />
    </View>
  );
}

type LinkProps = { label: string; isFaint?: boolean; testID: string; onPress: () => unknown };

const Link = ({ label, isFaint = false, testID, onPress }: LinkProps) => (
  <Touchable role="link" hitSlop={12} testID={testID} onPress={onPress}>
    <Text style={[styles.link, isFaint && styles.faint]}>{label}</Text>
  </Touchable>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'flex-start', gap: 16 },
  store: { flex: 1 },
  link: { ...typography.meta, textDecorationLine: 'underline' },
  faint: { color: palette.grey },
});
