import { useEffect, useEffectEvent } from 'react';
import { formatOpHoursLabel, formatStoreHours } from '@/commerce/stores/hours';
import { type Drawing, SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { FoundStore } from '@/records/store';
import { automation } from '@/ui/automation';
import { Ruler } from '@/ui/controls';
import { trackStoreDetails } from '../analytics';
import { getPickupService } from '../model/stock';

const testIds = automation.id.StoreDetails;
const { SHOP_THE_STORE, StoreDetails } = trKeys;

/** Shows the usual opening hours of the week, and the services of the store. */
export function StoreOperationalHours({ store }: { store: Partial<FoundStore> }) {
  const tr = useTr();
  const usual = (store.hrsOfOperation ?? []).flatMap(({ daysShort, hours }) =>
    daysShort && hours ? { daysShort, hours } : [],
  );
  return (
    <View style={styles.section} testID={testIds.OperationalHours}>
      {usual.map(({ daysShort, hours }) => (
        <View key={daysShort} style={styles.row}>
          <Text style={styles.days} testID={testIds.OperationHoursLabel}>
            {formatOpHoursLabel(tr, daysShort)}
          </Text>
          <Text style={styles.hours} testID={testIds.OperationHoursValue}>
            {formatStoreHours(tr, hours)}
          </Text>
        </View>
      ))}
      <StoreInstructionsView store={store} />
    </View>
  );
}

type StoreService = { label: TextKey; info: TextKey; Picture: Drawing; cta: string; store?: string };

function getStoreServices(store: Partial<FoundStore>): StoreService[] {
  const service = getPickupService(store);
  const isCurbside = service?.label === StoreDetails.CURBSIDE_AVAILABLE;
  const pickup = service && {
    ...service,
    Picture: service.isAtCar ? SvgRes.CurbSide : SvgRes.StoreIcon,
    cta: isCurbside ? 'call for curbside pickup' : 'call for delivery',
    store: store.storeName,
  };
  const appointment = store.isShopByAppointment && {
    label: SHOP_THE_STORE.SHOP_BY_APPOINTMENT,
    info: SHOP_THE_STORE.SHOP_BY_APPOINTMENT_INFO,
    Picture: SvgRes.ShopByAppointment,
    cta: 'call for delivery',
  };
  const offers = service?.isAtCar ? [pickup, appointment] : [appointment, pickup];
  return offers.flatMap((offer) => offer || []);
}

function StoreInstructionsView({ store }: { store: Partial<FoundStore> }) {
  const tr = useTr();
  const offers = getStoreServices(store);
  const trackServices = useEffectEvent(() => {
    for (const { cta, store: name } of offers) trackStoreDetails({ cta, store: name });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: sends the events once for each store
  useEffect(() => trackServices(), [store.storeId]);
  if (offers.length === 0) return null;
  return (
    <>
      <Ruler style={styles.rule} />
      <Text role="heading" style={typography.header4} testID={testIds.StoreServices}>
        {tr.string(StoreDetails.STORE_SERVICES)}
      </Text>
      {offers.map(({ label, info, Picture }) => (
        <View key={label} style={styles.offer}>
          <View style={styles.label}>
            <Picture aria-hidden width={16} height={16} testID={testIds.IconOfStoreSerivces} />
            <Text style={typography.metaBold} testID={testIds.TypeOfStore}>
              {tr.string(label)}
            </Text>
          </View>
          <Text style={styles.info} testID={testIds.InfoOfStore}>
            {tr.string(info)}
          </Text>
        </View>
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  section: { gap: 10 },
  row: { flexDirection: 'row' },
  days: { ...typography.metaBold, width: '35%' },
  hours: { ...typography.meta, width: '65%' },
  rule: { marginVertical: 14 },
  offer: { gap: 4, marginTop: 6 },
  label: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  info: { ...typography.info, lineHeight: 18 },
});
