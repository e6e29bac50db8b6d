import type { ReactNode } from 'react';
import { makePhoneCallToStore, navigateToLocation } from '@/commerce/stores/externalApps';
import { extractTodayFromWeekOpeningHours } from '@/commerce/stores/hours';
import { toStoreFinderData } from '@/commerce/stores/records';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { StoreStatusLabel } from '@/features/stores';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { Confirmation } from '@/store/confirmation';
import { CTAButton, CTAButtonPreset, Touchable } from '@/ui/controls';
import { goToLink, Links, trackAccountSettingsNavigation } from '@/ui/links';

const texts = trKeys.OrderConfirmation;

type Props = Pick<Confirmation, 'preferredStoreData' | 'pickupSubscribedToSMS'>;

/** The pickup store, and what the shopper needs to know before and during the pickup. */
export function PickupInfoDetail({ preferredStoreData, pickupSubscribedToSMS }: Props) {
  const tr = useTr();
  const messages = pickupSubscribedToSMS
    ? texts.READY_TO_PICKUP_EMAIL_SMS_CONTENT
    : texts.READY_TO_PICKUP_EMAIL_CONTENT;
  function openFaq() {
    trackAccountSettingsNavigation('Order Confirmation', tr.string(trKeys.Settings.HELP_FAQ));
    goToLink(Links.BOPIS_FAQ)();
  }
  return (
    <View style={styles.block}>
      <Text style={styles.text}>
        {tr.string(texts.READY_TO_PICKUP_EMAIL_PREFIX)}
        <Text style={typography.metaBold}>{tr.string(messages)}</Text>
        {tr.string(texts.READY_TO_PICKUP_EMAIL_SUFIX)}
      </Text>
      {preferredStoreData && <PickupStore store={preferredStoreData} />}
      <Text role="heading" style={styles.heading}>
        {tr.string(texts.PICKUP_DETAILS)}
      </Text>
      <ChecklistItem>{tr.string(texts.BRING_GOVT_ID)}</ChecklistItem>
      <ChecklistItem>
        {tr.string(texts.ORDER_HOLD_PREFIX)}
        <Text style={typography.metaBold}>{tr.string(texts.ORDER_HOLD_SUFIX)}</Text>
      </ChecklistItem>
      <Touchable role="link" style={styles.faq} onPress={openFaq}>
        <Text style={styles.text}>
          {tr.string(texts.MORE_INFO_PREFIX)}
          <Text style={styles.link}>{tr.string(texts.MORE_INFO_SUFIX)}</Text>
        </Text>
      </Touchable>
    </View>
  );
}

function PickupStore({ store }: { store: NonNullable<Props['preferredStoreData']> }) {
  const tr = useTr();
  const { address, displayName, geoPoint, storeId, weekOpeningHours } = store;
  const storeFinderData = toStoreFinderData(store);
  const open = () => {
    const passProps = { storeRef: storeId, cartStore: store };
    return navShowModal({ name: 'StoreDetailsScreen', passProps }).catch(ignore);
  };
  const draw = (title: TextKey, isPossible: boolean, onPress: () => void) => (
    <CTAButton
      preset={CTAButtonPreset.secondaryNoBorder}
      title={tr.string(title)}
      disabled={!isPossible}
      style={styles.button}
      onDebouncedPress={onPress}
    />
  );
  return (
    <View style={styles.store}>
      <Touchable role="link" onPress={open}>
        <Text style={styles.name}>{displayName}</Text>
      </Touchable>
      {extractTodayFromWeekOpeningHours(weekOpeningHours) && (
        <StoreStatusLabel store={storeFinderData ?? {}} withDay color={palette.black} />
      )}
      {draw(texts.GET_DIRECTION, Boolean(geoPoint?.latitude && geoPoint.longitude), () =>
        navigateToLocation(storeFinderData),
      )}
      {draw(texts.CALL_STORE, Boolean(address?.phone), () => makePhoneCallToStore(address?.phone ?? ''))}
    </View>
  );
}

const ChecklistItem = ({ children }: { children: ReactNode }) => (
  <View style={styles.check}>
    <SvgRes.IconCheckDark aria-hidden width={30} height={30} />
    <Text style={styles.rule}>{children}</Text>
  </View>
);

const styles = StyleSheet.create({
  block: { alignItems: 'center', gap: 16 },
  text: { ...typography.meta, textAlign: 'center' },
  store: { alignItems: 'center', gap: 12 },
  name: { ...typography.metaBold, textDecorationLine: 'underline', paddingVertical: 8 },
  button: { width: 263 },
  heading: { ...typography.header4, marginTop: 16 },
  check: { flexDirection: 'row', alignItems: 'center', alignSelf: 'stretch', gap: 12 },
  rule: { ...typography.meta, flex: 1 },
  faq: { paddingVertical: 8 },
  link: { textDecorationLine: 'underline' },
});
