import { extractTodayFromWeekOpeningHours } from '@/commerce/stores/hours';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { type Texts, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { EuropeanStore } from '@/records/store';
import { Touchable } from '@/ui/controls';
import { toWeekOpeningHours } from './europeanHours';

const { FindMyStore, ImageAltText, LocationDetails, StoreDetails } = trKeys;

/** Returns a text such as "1.4 km". `distance` can be a text, because the back end sends "1.4" instead of 1.4. */
export const getMetricDistance = (texts: Texts, distance: string | number) =>
  texts.number(Number(distance), { maximumFractionDigits: 1 }) + texts.string(LocationDetails.KM);

type Props = { store: EuropeanStore; isPreferred: boolean; onPress: () => unknown };

export function StoreRow({ store, isPreferred, onPress }: Props) {
  const tr = useTr();
  return (
    <Touchable role="link" style={styles.row} onPress={onPress}>
      <View style={styles.texts}>
        <Text style={typography.metaBold}>{getMetricDistance(tr, store.Distance)}</Text>
        <Text numberOfLines={1} style={typography.header5}>
          {store.StoreLabel}
        </Text>
        <Text style={typography.meta}>{`${store.City} ${store.CountryRegion}`}</Text>
        <View style={styles.line}>
          <Hours store={store} />
          {isPreferred && <Text style={typography.info}>{tr.string(FindMyStore.MY_STORE)}</Text>}
        </View>
      </View>
      <SvgRes.Arrow aria-label={tr.string(ImageAltText.SELECT_STORE)} />
    </Touchable>
  );
}

function Hours({ store }: { store: EuropeanStore }) {
  const tr = useTr();
  const today = extractTodayFromWeekOpeningHours(toWeekOpeningHours(store));
  if (!today) return <View />;
  if (today.hours === 'Closed') return <Text style={typography.meta}>{tr.string(FindMyStore.CLOSED)}</Text>;
  const [text, color] = today.isOpen ? [StoreDetails.OPEN, palette.darkGreen] : [StoreDetails.CLOSED, palette.red];
  return (
    <Text style={typography.meta}>
      <Text style={{ color }}>{tr.string(text)}</Text>
      {` ${today.hours}`}
    </Text>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 12,
    borderTopWidth: 1,
    borderTopColor: palette.rulerGrey,
  },
  texts: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', justifyContent: 'space-between' },
});
