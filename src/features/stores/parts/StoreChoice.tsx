import type { ReactNode } from 'react';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { Touchable } from '@/ui/controls';

type Props = {
  name: string;
  address: string;
  distance?: string;
  isChosen?: boolean;
  /** Without it, the place cannot be selected. */
  onChoose?: () => unknown;
  /**
   * Called for a tap on a place that cannot be selected. Screen readers and keyboards ignore this, so the row needs
   * another control for the same action.
   */
  onOpen?: () => unknown;
  /** More lines about the place. */
  children?: ReactNode;
  ids?: { choice?: string; distance?: string; name?: string; address?: string };
};

/** A store or pickup point in a list. It is a radio button if it can be selected. */
export function StoreChoice({ name, address, distance, isChosen = false, onChoose, onOpen, children, ids }: Props) {
  const tr = useTr();
  const Circle = isChosen ? SvgRes.SelectedCircle : SvgRes.UnselectedCircle;
  const place = (
    <>
      <View style={styles.circle}>{onChoose && <Circle aria-hidden />}</View>
      <View style={styles.texts}>
        {Boolean(distance) && (
          <Text style={typography.info} testID={ids?.distance}>
            {distance}
          </Text>
        )}
        <Text style={styles.name} testID={ids?.name}>
          {name}
        </Text>
        <Text style={typography.meta} testID={ids?.address}>
          {address}
        </Text>
        {children}
      </View>
    </>
  );
  if (!onChoose && onOpen)
    return (
      <Touchable accessible={false} focusable={false} style={styles.row} onPress={onOpen}>
        {place}
      </Touchable>
    );
  if (!onChoose) return <View style={styles.row}>{place}</View>;
  return (
    <Touchable
      role="radio"
      aria-checked={isChosen}
      aria-label={tr.string(trKeys.ImageAltText.STORE_CHOICE, { name, address, distance: distance ?? '' })}
      testID={ids?.choice}
      style={styles.row}
      onPress={onChoose}
    >
      {place}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', alignItems: 'flex-start' },
  circle: { width: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: 4, paddingVertical: 4 },
  name: typography.header5,
});
