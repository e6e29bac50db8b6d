import { distanceValues } from '@/commerce/stores/labels';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { isVka } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { keyboard, StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { ItemPicker } from '@/ui/forms';

const testIds = automation.id.SelectStore;
const { FindMyStore, SelectStoreList, SelectYourStore } = trKeys;

type Props = { place: string; radius: number; onChangePlace: () => unknown; onChangeRadius: (radius: number) => void };

/** The place and the radius of the search. The shopper can change both. */
export function SearchedPlace({ place, radius, onChangePlace, onChangeRadius }: Props) {
  const tr = useTr();
  return (
    <View style={styles.row}>
      <Touchable role="link" testID={testIds.LocationText} style={styles.address} onPress={onChangePlace}>
        <SvgRes.LocationPinGray aria-hidden />
        <Text style={styles.link}>{place || tr.string(SelectYourStore.CITY_AND_STATE)}</Text>
      </Touchable>
      <View style={styles.radius} testID={testIds.DistancePickerText}>
        <ItemPicker
          items={distanceValues}
          selectedItem={radius}
          keyExtractor={String}
          valueExtractor={(distance) => distance}
          labelExtractor={(distance) => tr.string(SelectStoreList.STORE_MILES, { distance })}
          label={tr.string(FindMyStore.DISTANCE)}
          displayLabel={false}
          showPickerAsKeyboard
          withOptions
          optionTitle={tr.string(FindMyStore.DISTANCE)}
          automationId={testIds.DistancePicker}
          onItemChange={(distance) => {
            keyboard.dismiss();
            if (distance && distance !== radius) onChangeRadius(distance);
          }}
        />
        {!isVka && (
          <View aria-hidden style={styles.arrow}>
            <SvgRes.BottomArrow />
          </View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    paddingHorizontal: 24,
    paddingVertical: 8,
    backgroundColor: palette.lightGrey,
  },
  address: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44 },
  link: { ...typography.meta, flexShrink: 1, textDecorationLine: 'underline' },
  radius: { width: 110 },
  arrow: { position: 'absolute', right: -12, bottom: 0, pointerEvents: 'none' },
});
